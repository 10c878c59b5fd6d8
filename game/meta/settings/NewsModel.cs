namespace Wemble.Meta;

/// <summary>The news as the server sends them. SAVE: the names of the members.</summary>
public sealed class AllNewsModel
{
    public int version;
    public List<NewsModel> newsList = [];
}

public sealed class NewsModel
{
    public bool hasIcon, hasButton;
    public string iconImageID = "", newsTitle = "", buttonText = "", buttonUrl = "", description = "";

    /// <summary>"fa" or "en"; empty: for all players.</summary>
    public string language = "";
}
