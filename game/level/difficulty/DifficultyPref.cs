namespace Wemble.Level;

/// <summary>
/// What the dynamic difficulty remembers: wins in a row, and how the player is doing in the level that they play now. SAVE: don't change
/// the key names, not even their odd spellings.
/// </summary>
public static class DifficultyPref
{
    const string LastLevelKey = "core_data_difficulty_last_level";
    const string LoseKey = "core_data_difficulty_lose_time";
    const string WinKey = "core_data_difficulty_win_time";
    const string RoundKey = "core_data_difficulty_lose_turn";
    const string LossesBeforeFirstHelpKey = "core_data_difficulty_rendom_select1";
    const string LossesBeforeLaterHelpKey = "core_data_difficulty_rendom_select2";
    const string IsUserRichKey = "core_data_difficulty_is_user_rich";
    const string FirstPlayKey = "core_data_difficulty_level_first_time_play";
    const string LastStartKey = "core_data_difficulty_last_game_start_time";

    static Run Run => Run.Current;
    static Prefs Prefs => Run.Get<Prefs>();

    /// <summary>How often the player has lost this level since it last became easier, or harder because of wins in a row.</summary>
    public static int GetLoseCount() => Stored.Int(LoseKey);
    public static void ResetLoseCount() => Stored.Set(LoseKey, 0);
    public static void IncreaseLoseCount(int level)
    {
        UpdateLeveData(level);
        Stored.Set(LoseKey, GetLoseCount() + 1);
    }

    /// <summary>How many levels the player has won in a row.</summary>
    public static int GetWinCount() => Stored.Int(WinKey);
    public static void ResetWinCount() => Stored.Set(WinKey, 0);
    public static void IncreaseWinCount() => Stored.Set(WinKey, GetWinCount() + 1);

    /// <summary>How often this level has become easier for the player.</summary>
    public static int GetRound() => Stored.Int(RoundKey);
    public static void ResetRound() => Prefs.Delete(RoundKey);
    public static void IncreaseRound(int level)
    {
        UpdateLeveData(level);
        Stored.Set(RoundKey, GetRound() + 1);
    }

    public static bool HasUserRichKey() => Stored.Has(IsUserRichKey);
    public static bool IsUserRich { get => Stored.Bool(IsUserRichKey); set => Stored.Set(IsUserRichKey, value); }

    public static DateTimeOffset LevelFirstTimePlayed
    {
        // Never later than now, even if the computer's clock was wrong when the time was stored.
        get => Stored.PastTime(FirstPlayKey, Prefs.Encrypted)?.ToOffset(Run.Clock.Now.Offset) ?? Run.Clock.Now;
        set => SetEncrypted(FirstPlayKey, value);
    }

    /// <summary>Stores when the board of the last level was shown. The game itself doesn't read this time.</summary>
    public static void RememberStart() => SetEncrypted(LastStartKey, Run.Clock.Now);

    /// <summary>
    /// Called with the level that is played now. If it isn't the same as last time, everything stored for the previous level is deleted.
    /// The wins in a row stay.
    /// </summary>
    public static void UpdateLeveData(int level)
    {
        int lastLevel = Prefs.Int(LastLevelKey, -1);
        if (lastLevel != -1 && lastLevel != level)
        {
            string[] keys = [RoundKey, LoseKey, LossesBeforeFirstHelpKey, LossesBeforeLaterHelpKey, IsUserRichKey];
            foreach (string key in keys) Prefs.Delete(key);
            Prefs.Encrypted.Delete(FirstPlayKey);
        }
        if (!Prefs.Encrypted.Has(FirstPlayKey)) LevelFirstTimePlayed = Run.Clock.Now;
        Prefs.Set(LastLevelKey, level);
    }

    /// <summary>Called when the level is won. Its other values are deleted when another level is played.</summary>
    public static void ClearDataInWin()
    {
        Prefs.Delete(RoundKey);
        Prefs.Delete(LoseKey);
        Prefs.Encrypted.Delete(LastStartKey);
    }

    /// <summary>How many losses make the level easier. A random number, which is stored until another level is played.</summary>
    /// <param name="isFirstHelp">True until the level has become easier once. After that, another number counts.</param>
    /// <param name="max">One more than the largest number that can be drawn.</param>
    public static int GetOrDrawLossesBeforeHelp(bool isFirstHelp, int min, int max)
    {
        string key = isFirstHelp ? LossesBeforeFirstHelpKey : LossesBeforeLaterHelpKey;
        if (!Stored.Has(key))
        {
            int losses = min < max ? Run.GameRandom.Next(min, max) : min;
            Stored.Set(key, losses);
        }
        return Stored.Int(key);
    }

    static void SetEncrypted(string key, DateTimeOffset time)
    {
        Prefs.Encrypted.Set(key, time);
        Prefs.Save();
    }
}
