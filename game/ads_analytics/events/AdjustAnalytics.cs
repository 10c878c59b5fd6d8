namespace Wemble.AdsAnalytics;

/// <summary>How far new players get: only the first levels have names here. Starts and losses count once, wins each time.</summary>
public static class AdjustAnalytics
{
    public static void SendProgressLevel(int level)
    {
        if (AdjustPref.MarkLevelLoaded(level)) Send(TokensOf(level)?.Load);
    }

    public static void SendProgressLevelLose(int level)
    {
        if (AdjustPref.MarkLevelLost(level)) Send(TokensOf(level)?.Lose);
    }

    public static void SendProgressLevelWin(int level) => Send(TokensOf(level)?.Win);

    static LevelTokens? TokensOf(int level) => TrackingEvents.Current.AdjustLevels.GetValueOrDefault(level);

    static void Send(string? token)
    {
        if (token != null) Tracker.Adjust.SendEvent(token);
    }
}
