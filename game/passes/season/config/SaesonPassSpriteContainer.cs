namespace Wemble.Passes;

/// <summary>How a season looks: content/data/SeasonPass/Looks. All are names of pictures, unless they say otherwise.</summary>
public sealed class SaesonPassSpriteContainer
{
    public const string Folder = "data/SeasonPass/Looks/";

    public string NameTerm = "", Burst = "";

    /// <summary>It has its own words of thanks for a ticket.</summary>
    public bool IsSnowy;

    public string MapIcon = "", Header = "", Ground = "", Still = "", Corner = "", Ribbon = "", ProfilePic = "";
    public string[] ChestSprites = [], TasksSprites = [];
}
