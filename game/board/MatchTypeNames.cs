namespace Wemble.Board;

static class MatchTypeNames
{
    /// <summary>The colour's name in the names of pictures, puppet skins and effects.</summary>
    public static string ColourName(this MatchType colour) => colour switch
    {
        MatchType.Yellow => "yellow",
        MatchType.Red => "red",
        MatchType.Blue => "blue",
        MatchType.Green => "green",
        MatchType.Purple => "purple",
        MatchType.Orange => "orange",
        _ => "neutral",
    };

    /// <summary>The end of a picture's or effect's name that exists for each colour and also without one: "-red", or nothing.</summary>
    public static string ColourSuffix(this MatchType colour) => colour == MatchType.None ? "" : $"-{colour.ColourName()}";
}
