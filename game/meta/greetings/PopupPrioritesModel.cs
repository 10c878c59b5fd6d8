namespace Wemble.Meta;

/// <summary>Which greetings there are, the most important first: content/data/PopupPriorites.json.</summary>
public sealed class PopupPrioritesModel
{
    /// <summary>At most so many greet the player in one visit to the map.</summary>
    public required int MaxPopupPerSession { get; set; }
    public required PopupPriotitesInfo[] PopupInfo { get; set; }

    public PopupPriotitesInfo? GetPopupInfoByName(string name) => Array.Find(PopupInfo, info => info.PopupName == name);
}

/// <param name="PopupTemplatePath">The path of its dialog. While there is no such dialog the request waits.</param>
public sealed record PopupPriotitesInfo(string PopupName, string PopupTemplatePath)
{
    public bool HasTemplate => PopupTemplatePath != "" && Run.Current.Get<Templates>().Has(PopupTemplatePath);
}
