namespace Wemble.Meta;

/// <summary>The news in the form in which the server sends them. SAVE: don't change the names of the members.</summary>
public sealed class AllNewsModel
{
    public int version;
    public List<NewsModel> newsList = [];

    /// <summary>Writes the news as JSON, in the form in which a server has to send them.</summary>
    public string GenerateJson() => Host.StoredJson.Write(this);
}

public sealed class NewsModel
{
    public bool hasIcon;
    public string iconImageID = "", newsTitle = "";
    public bool hasButton;
    public string buttonText = "", buttonUrl = "", description = "";

    /// <summary>"fa" or "en". If empty, players of both languages see the news.</summary>
    public string language = "";
}
