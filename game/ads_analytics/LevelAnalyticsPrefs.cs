namespace Wemble.AdsAnalytics;

/// <summary>
/// What the player has chosen and used in the current level attempt, for the reports at its start and end. Also stores for each level how
/// often the player has continued it after a loss (a "retry") and given it up. SAVE: don't change the key names.
/// </summary>
public sealed class LevelAnalyticsPrefs(Run run)
{
    const string RetriesKey = "LevelAnalytics_Reries_Level_", LossesKey = "LevelAnalytics_Lose_Level_";

    readonly Prefs prefs = run.Get<Prefs>();

    public int UsedTrowelInOneRound { get; set => field = Math.Max(0, value); }
    public int UsedRakeInOneRound { get; set => field = Math.Max(0, value); }
    public int UsedWaterPipeInOneRound { get; set => field = Math.Max(0, value); }

    public bool ContinueLevelWithAdv { get; set; }
    public bool ContinueLevelWithCoin { get; set; }

    public bool IsRocketSelectForLevel { get; set; }
    public bool IsBombSelectForLevel { get; set; }
    public bool IsPinWheelSelectForLevel { get; set; }

    /// <summary>How many boosters of each selected kind the reports name.</summary>
    public int CountOfBooster { get; set => field = Math.Max(0, value); }

    public bool UsedRocketFromHotStreak { get; set; }  // no report uses this one and the next two
    public bool UsedBombSelectFromHotStreak { get; set; }
    public bool UsedPinWheelSelectFromHotStreak { get; set; }

    /// <summary>How often the player has continued this attempt after a loss.</summary>
    public int CountOfRetryInOnSession { get; set => field = Math.Max(0, value); }

    public int GetRetries(int level) => prefs.Int($"{RetriesKey}{level}");
    public int GetLostCount(int level) => prefs.Int($"{LossesKey}{level}");

    public void AddRetries(int level) => Increment($"{RetriesKey}{level}");
    public void AddLostCount(int level) => Increment($"{LossesKey}{level}");

    void Increment(string key)
    {
        prefs.Set(key, prefs.Int(key) + 1);
        prefs.Save();
    }

    public void ResetUsedPowerUpInOneRound() => UsedTrowelInOneRound = UsedRakeInOneRound = UsedWaterPipeInOneRound = 0;
    public void ResetContinueLevelType() => ContinueLevelWithAdv = ContinueLevelWithCoin = false;

    public void ResetBooster()
    {
        IsRocketSelectForLevel = IsBombSelectForLevel = IsPinWheelSelectForLevel = false;
        CountOfBooster = 0;
    }
}
