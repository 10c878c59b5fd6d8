namespace Wemble.AdsAnalytics;

/// <summary>
/// What has happened in the current level attempt. The reports at its end need it. Also stores for each level how often the player has
/// continued and lost it. SAVE: don't change the key names.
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
    public bool UsedRocketFromHotStreak { get; set; }
    public bool UsedBombSelectFromHotStreak { get; set; }
    public bool UsedPinWheelSelectFromHotStreak { get; set; }
    public int CountOfBooster { get; set => field = Math.Max(0, value); }

    /// <summary>How often the player has continued this attempt after running out of moves.</summary>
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
