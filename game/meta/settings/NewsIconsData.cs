namespace Wemble.Meta;

/// <summary>The pictures that the server can use in its news, by their IDs. The file is in content/data/News/.</summary>
public sealed class NewsIconsData
{
    public required Dictionary<string, string> IconSprites { get; set; }

    public static NewsIconsData Current => Run.Current.Get<Assets>().Load<NewsIconsData>("data/News/NewsIconsData")!;

    public string? FindImageByID(string? id) => id == null ? null : IconSprites.GetValueOrDefault(id);
}
