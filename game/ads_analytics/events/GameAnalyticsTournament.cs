namespace Wemble.AdsAnalytics;

/// <summary>The levels of the tournament are told apart from the others by their numbers.</summary>
public static class GameAnalyticsTournament
{
    const int Beyond = 10000;

    public static string GetItemId(string? id = null) => GameAnalytics.ItemId(id, TournamentPref.LastLevelPlayed);

    public static void SendTournamentEvent(string? name, int rank, int level) => GameAnalytics.Design("tournament", name, rank, level);

    public static void ProgressLevelStart(int level, string name) => Progress("Start", "Load", level + Beyond, name);
    public static void ProgressLevelComplate(int level, string name, int losses) => Progress("Complete", "Win", level + Beyond, losses, name);
    public static void ProgressLevelFail(int level, string name, int losses) => Progress("Fail", "Lose", level + Beyond, losses, name);

    static void Progress(string status, params object?[] design)
    {
        GameAnalytics.Report(status, GetItemId());
        GameAnalytics.Design(design);
    }
}
