namespace Wemble.Passes;

/// <summary>
/// The pictures of a season, from content/data/SeasonPass/Looks. All texts are names of pictures, unless a comment says otherwise.
/// </summary>
public sealed class SaesonPassSpriteContainer
{
    public const string Folder = "data/SeasonPass/Looks/";

    /// <summary>The term of the season's name.</summary>
    public string NameTerm = "";

    /// <summary>The particle effect that falls over the garden when the season begins.</summary>
    public string Burst = "";

    public string MapIcon = "", Header = "", Ground = "", Still = "", Corner = "", Ribbon = "", ProfilePic = "";
    public string[] ChestSprites = [], TasksSprites = [];
}
