namespace Wemble.Passes;

/// <summary>
/// Stores for each game mode which level was played last and how often the player has tried it. Medals of both passes depend on the tries.
/// If both passes run, a loss counts as two tries. SAVE: don't change the key names.
/// </summary>
public static class LevelPlayedPref
{
    const string LevelKey = "season_pass_last_level_played_", CountKey = "season_pass_last_level_played_count_";

    public static int GetLastLevelPlayed(string mode) => Stored.Count(LevelKey + mode, min: 1);
    public static void SetLastLevelPlayed(string mode, int level) => Stored.SetCount(LevelKey + mode, level, min: 1);

    /// <summary>The number of the player's current try at that level. The first is 1.</summary>
    public static int GetLastLevelPlayedCount(string mode) => Stored.Count(CountKey + mode, min: 1);
    public static void SetLastLevelPlayedCount(string mode, int count) => Stored.SetCount(CountKey + mode, count, min: 1);
}
