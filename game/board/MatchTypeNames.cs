namespace Wemble.Board;

static class MatchTypeNames
{
    /// <summary>As pictures, skins and bursts name the colour.</summary>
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

    /// <summary>For names that exist once a colour and once without any: "-red", or nothing.</summary>
    public static string ColourSuffix(this MatchType colour) => colour == MatchType.None ? "" : $"-{colour.ColourName()}";
}
