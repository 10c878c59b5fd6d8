using Wemble.AdsAnalytics;

namespace Wemble.Meta;

/// <summary>Reports to the analytics services how far new players get in the story.</summary>
static class SceneReports
{
    const int OpeningTask = 10000;

    public static void SendFirstChoice() => Tracker.Adjust.SendEventOnce(TrackingEvents.Current.AdjustFirstChoice);

    public static void SendAdjustEvents(TaskModel task)
    {
        string[] tokens = TrackingEvents.Current.AdjustTasksPlayed.GetValueOrDefault(task.Id) ?? [];
        foreach (string token in tokens) Tracker.Adjust.SendEventOnce(token);
    }

    public static void SendTutorialEvents(TaskModel task)
    {
        // These step IDs are the reports' own numbers, not the IDs of tasks.
        if (task.Id == OpeningTask) GameAnalytics.EventTutorial(stepId: "10001", "StoryDialogue", level: 1, isFromCore: false);
        if (task.Id == TaskStates.FirstPaidTask) GameAnalytics.EventTutorial(stepId: "10013", "TaskComplete", level: 2, isFromCore: false);
    }
}
