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

    public string MapIcon = "", Header = "", Ground = "", Ribbon = "", ProfilePic = "";

    /// <summary>Two pictures in the dialog that introduces the season.</summary>
    public string Still = "", Corner = "";

    /// <summary>The chests, and the guests for the garden. The gifts refer to them by their index.</summary>
    public string[] ChestSprites = [], TasksSprites = [];
}
