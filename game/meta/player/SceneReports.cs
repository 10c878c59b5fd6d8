using Wemble.AdsAnalytics;

namespace Wemble.Meta;

/// <summary>How far new players get in the story.</summary>
static class SceneReports
{
    const int Arrival = 10000, FirstPaidTask = 10001;

    public static void ChoiceOffered() => Tracker.Adjust.SendEventOnce(TrackingEvents.Current.AdjustFirstChoice);

    public static void Played(TaskModel task)
    {
        foreach (string token in TrackingEvents.Current.AdjustTasksPlayed.GetValueOrDefault(task.Id) ?? []) Tracker.Adjust.SendEventOnce(token);
    }

    /// <summary>Only what a player has watched, not a developer.</summary>
    public static void Watched(TaskModel task)
    {
        if (task.Id == Arrival) GameAnalytics.EventTutorial("10001", "StoryDialogue", 1, isFromCore: false);
        if (task.Id == FirstPaidTask) GameAnalytics.EventTutorial("10013", "TaskComplete", 2, isFromCore: false);
    }
}
