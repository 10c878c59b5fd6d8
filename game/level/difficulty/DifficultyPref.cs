namespace Wemble.Level;

/// <summary>How the player fares on the level that is played now. SAVE: the key names, odd spellings included.</summary>
public static class DifficultyPref
{
    const string LastLevelKey = "core_data_difficulty_last_level", LoseKey = "core_data_difficulty_lose_time", WinKey = "core_data_difficulty_win_time",
        RoundKey = "core_data_difficulty_lose_turn", Threshold1Key = "core_data_difficulty_rendom_select1", Threshold2Key = "core_data_difficulty_rendom_select2",
        RichKey = "core_data_difficulty_is_user_rich", FirstPlayKey = "core_data_difficulty_level_first_time_play",
        LastStartKey = "core_data_difficulty_last_game_start_time";

    static Run Run => Run.Current;
    static Prefs Prefs => Run.Get<Prefs>();

    public static int GetLoseCount() => Stored.Int(LoseKey);
    public static int GetWinCount() => Stored.Int(WinKey);

    /// <summary>How often this level was made easier.</summary>
    public static int GetRound() => Stored.Int(RoundKey);

    public static void IncreaseLoseCount(int level)
    {
        UpdateLeveData(level);
        Stored.Set(LoseKey, GetLoseCount() + 1);
    }

    public static void IncreaseRound(int level)
    {
        UpdateLeveData(level);
        Stored.Set(RoundKey, GetRound() + 1);
    }

    public static void ResetRound() => Stored.Set(RoundKey, 0);
    public static void ResetLoseCount() => Stored.Set(LoseKey, 0);
    public static void IncreaseWinCount() => Stored.Set(WinKey, GetWinCount() + 1);
    public static void ResetWinCount() => Stored.Set(WinKey, 0);

    public static bool HasUserRichKey() => Prefs.Has(RichKey);
    public static bool IsUserRich { get => Stored.Bool(RichKey); set => Stored.Set(RichKey, value); }

    public static DateTimeOffset LevelFirstTimePlayed
    {
        get => Stored.Past(FirstPlayKey, Prefs.Encrypted)?.ToOffset(Run.Clock.Now.Offset) ?? Run.Clock.Now;
        set => Write(FirstPlayKey, value);
    }

    public static void RememberStart() => Write(LastStartKey, Run.Clock.Now);

    /// <summary>What is known belongs to one level: another one starts anew.</summary>
    public static void UpdateLeveData(int level)
    {
        int last = Stored.Int(LastLevelKey, -1);
        if (last != -1 && last != level)
        {
            foreach (string key in new[] { RoundKey, LoseKey, Threshold1Key, Threshold2Key, RichKey }) Prefs.Delete(key);
            Prefs.Encrypted.Delete(FirstPlayKey);
        }
        if (!Prefs.Encrypted.Has(FirstPlayKey)) LevelFirstTimePlayed = Run.Clock.Now;
        Prefs.Set(LastLevelKey, level);
    }

    public static void ClearDataInWin()
    {
        Prefs.Delete(RoundKey);
        Prefs.Delete(LoseKey);
        Prefs.Encrypted.Delete(LastStartKey);
    }

    /// <summary>Losses before the next easing: drawn once a level, the upper bound never.</summary>
    public static int GetThreshold(bool isFirstRound, int min, int max)
    {
        string key = isFirstRound ? Threshold1Key : Threshold2Key;
        if (!Prefs.Has(key)) Stored.Set(key, min < max ? Run.GameRandom.Next(min, max) : min);
        return Stored.Int(key);
    }

    static void Write(string key, DateTimeOffset time)
    {
        Prefs.Encrypted.Set(key, time);
        Prefs.Save();
    }
}
