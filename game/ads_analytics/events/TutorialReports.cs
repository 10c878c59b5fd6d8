namespace Wemble.AdsAnalytics;

/// <summary>Reports how far new players get in the first levels and in the tutorial. This shows where players stop.</summary>
public static class TutorialReports
{
    static TrackingEvents Names => TrackingEvents.Current;

    public static void NotEnoughStarsDialogClosed() =>
        GameAnalytics.EventTutorial("10005", "NotEnoughStarsPanel", level: 1, isFromCore: false);

    public static void StartPanelShown(int level)
    {
        if (!Names.AdjustFirstLevels.TryGetValue(level, out var tokens)) return;
        bool isFirstTime = AdjustPref.MarkStartPanelSeen(level);
        if (isFirstTime) Tracker.Adjust.SendEvent(tokens.Panel);
    }

    public static void PlayTapped(int level, bool isFromTutorial)
    {
        if (isFromTutorial) GameAnalytics.EventTutorial("10006", "PreLevelPanel", level: 1, isFromCore: false);
        if (Names.AdjustFirstLevels.TryGetValue(level, out var tokens)) Tracker.Adjust.SendEventOnce(tokens.Play);
    }

    /// <summary>
    /// Called when a level has loaded. Level 1 can start without its start panel. The panel is marked as seen here, so that opening it
    /// later isn't reported as the first time.
    /// </summary>
    public static void LevelLoaded(int level)
    {
        if (level == 1) AdjustPref.MarkStartPanelSeen(level);
    }

    public static void LevelWon(int level)
    {
        if (Names.AdjustFirstLevels.TryGetValue(level, out var tokens)) Tracker.Adjust.SendEvent(tokens.Won);
    }

    /// <summary>
    /// Reports a tutorial step that the player has done. Adjust has tokens for some steps, and gets each of these only once.
    /// </summary>
    public static void StepDone(string? stepId, string? stepName, int level)
    {
        GameAnalytics.EventTutorial(stepId, stepName, level, isFromCore: true);
        if (stepId == null) return;
        if (!Names.AdjustTutorialSteps.TryGetValue(stepId, out string? token)) return;
        bool isFirstTime = AdjustPref.MarkTutorialStep(token);
        if (!isFirstTime) return;
        Tracker.Adjust.SendEvent(token);

        if (stepId != Names.LastTutorialStep) return;
        Tracker.Adjust.SendEvent(Names.AdjustTutorialEnd);
        Tracker.Metrix.SendEvent(Names.MetrixTutorialEnd);
        FirebaseAnalytics.TutorialEnd();
    }

    /// <summary>Called when the player has unlocked a booster or a tool, and has taken the gift that comes with it.</summary>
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
