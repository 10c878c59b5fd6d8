namespace Wemble.AdsAnalytics;

/// <summary>A new player's way through the first panels, lessons and gifts: it shows where people stop.</summary>
public static class TutorialReports
{
    static TrackingEvents Names => TrackingEvents.Current;

    public static void NotEnoughStarsLeft() => GameAnalytics.EventTutorial("10005", "NotEnoughStarsPanel", 1, isFromCore: false);

    public static void PanelShown(int level)
    {
        if (Names.AdjustFirstLevels.TryGetValue(level, out var tokens) && AdjustPref.MarkPanelSeen(level)) Tracker.Adjust.SendEvent(tokens.Panel);
    }

    public static void PlayTapped(int level, bool isFromTutorial)
    {
        if (isFromTutorial) GameAnalytics.EventTutorial("10006", "PreLevelPanel", 1, isFromCore: false);
        if (Names.AdjustFirstLevels.TryGetValue(level, out var tokens)) Tracker.Adjust.SendEventOnce(tokens.Play);
    }

    /// <summary>Who got into the first level without its panel has no first view of it later.</summary>
    public static void LevelLoaded(int level)
    {
        if (level == 1) AdjustPref.MarkPanelSeen(level);
    }

    public static void LevelWon(int level)
    {
        if (Names.AdjustFirstLevels.TryGetValue(level, out var tokens)) Tracker.Adjust.SendEvent(tokens.Won);
    }

    /// <summary>Each try tells its steps; those with a name of their own are also counted, once.</summary>
    public static void StepDone(string? stepId, string? stepName, int level)
    {
        GameAnalytics.EventTutorial(stepId, stepName, level, isFromCore: true);
        if (stepId == null || !Names.AdjustTutorialSteps.TryGetValue(stepId, out string? token) || !AdjustPref.MarkTutorialStep(token)) return;
        Tracker.Adjust.SendEvent(token);
        if (stepId != Names.LastTutorialStep) return;
        Tracker.Adjust.SendEvent(Names.AdjustTutorialEnd);
        Tracker.Metrix.SendEvent(Names.MetrixTutorialEnd);
        FirebaseAnalytics.TutorialEnd();
    }

    /// <summary>The gift that comes with a new booster or tool was taken.</summary>
    public static void Unlocked(RewardType kind, int level)
    {
        var (stepId, stepName) = kind switch
        {
            RewardType.Rocket => ("10036", "RocketUnlockPopUp"),
            RewardType.Trowel => ("10044", "TrowelUnlockPopUp"),
            RewardType.Rake => ("10055", "RakeUnlockPopUp"),
            RewardType.Bomb => ("10063", "BombUnlockPopUp"),
            RewardType.WaterPipe => ("10069", "WaterpipeUnlockPopUp"),
            RewardType.Pinwheel => ("10079", "PinwheelUnlockPopUp"),
            _ => throw new ArgumentOutOfRangeException(nameof(kind), kind, "Neither a booster nor a tool."),
        };
        GameAnalytics.EventTutorial(stepId, stepName, level, isFromCore: false);
    }
}
