namespace Wemble.Meta;

/// <summary>The news as the server sends them. SAVE: the names of the members.</summary>
public sealed class AllNewsModel
{
    public int version;
    public List<NewsModel> newsList = [];

    /// <summary>As a server has to send it.</summary>
    public string GenerateJson() => Host.StoredJson.Write(this);
}

public sealed class NewsModel
{
    public bool hasIcon;
    public string iconImageID = "", newsTitle = "";
    public bool hasButton;
    public string buttonText = "", buttonUrl = "", description = "";

    /// <summary>"fa" or "en"; empty: for all players.</summary>
    public string language = "";
}
