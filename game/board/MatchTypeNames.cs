namespace Wemble.Board;

static class MatchTypeNames
{
    /// <summary>As pictures, skins and bursts name the colour.</summary>
    public static string Word(this MatchType colour) => colour switch
    {
        MatchType.Yellow => "yellow",
        MatchType.Red => "red",
        MatchType.Blue => "blue",
        MatchType.Green => "green",
        MatchType.Purple => "purple",
        MatchType.Orange => "orange",
        _ => "neutral",
    };
}
