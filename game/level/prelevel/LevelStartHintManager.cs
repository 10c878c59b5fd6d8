namespace Wemble.Level;

/// <summary>
/// Counts how often the player has lost the same level, to recommend boosters after every three losses. SAVE: don't change the key names.
/// </summary>
public static class LevelStartHintManager
{
    const string LoseCountKey = "core_booster_hint_lose_count", LastLevelKey = "core_booster_hint_level";
    const int LossesBeforeHint = 3;

    static Prefs Prefs => Run.Current.Get<Prefs>();

    public static int LoseCount { get => Prefs.Int(LoseCountKey); private set => Write(LoseCountKey, value); }

    /// <summary>The level in which the counted losses happened.</summary>
    public static int LastLevel { get => Prefs.Int(LastLevelKey, 1); private set => Write(LastLevelKey, value); }

    public static void IncreaseLoseLevel(int level)
    {
        ResetForOtherLevel(level);
        LoseCount++;
    }

    /// <summary>Called when the pre-level panel opens. If a hint is due, this returns true and starts counting again.</summary>
    public static bool TakeHint(int level)
    {
        ResetForOtherLevel(level);
        if (LoseCount < LossesBeforeHint) return false;
        LoseCount = 0;
        return true;
    }

    static void ResetForOtherLevel(int level)
    {
        if (level == LastLevel) return;
        LastLevel = level;
        LoseCount = 0;
    }

    static void Write(string key, int value)
    {
        Prefs.Set(key, value);
        Prefs.Save();
    }
}
