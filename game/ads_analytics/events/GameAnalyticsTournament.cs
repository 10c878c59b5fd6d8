namespace Wemble.AdsAnalytics;

/// <summary>
/// Reports the levels of the tournament to GameAnalytics. In the "design" events about their starts and ends, their numbers are raised by
/// 10,000, so that they differ from the normal levels.
/// </summary>
public static class GameAnalyticsTournament
{
    const int LevelOffset = 10000;

    public static string GetItemId(string? id = null) => GameAnalytics.ItemId(id, TournamentPref.LastLevelPlayed);

    public static void SendTournamentEvent(string? name, int rank, int level) => GameAnalytics.Design("tournament", name, rank, level);

    public static void ProgressLevelStart(int level, string name) => ReportProgress("Start", "Load", level + LevelOffset, name);
    public static void ProgressLevelComplate(int level, string name, int losses) =>
        ReportProgress("Complete", "Win", level + LevelOffset, losses, name);
    public static void ProgressLevelFail(int level, string name, int losses) =>
        ReportProgress("Fail", "Lose", level + LevelOffset, losses, name);

    static void ReportProgress(string status, params object?[] designParts)
    {
        GameAnalytics.Report(status, GetItemId());
        GameAnalytics.Design(designParts);
    }
}
