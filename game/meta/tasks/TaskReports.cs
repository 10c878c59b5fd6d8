using Wemble.AdsAnalytics;
using Wemble.Inventory;

namespace Wemble.Meta;

/// <summary>
/// Sends the reports of the task list and its lessons to the analytics services: what players spend stars on, and at which step new players
/// leave the game.
/// </summary>
static class TaskReports
{
    // The two tasks that open after the first task for stars.
    const int FirstCardTask = 10002, SecondCardTask = 10003;

    public static RewardSource DayGift => new(AnalyticsSourceSink.ItemTypeEndOfDay, AnalyticsSourceSink.ItemPartDefault);

    public static RewardSource RewardedVideo =>
        new(AnalyticsSourceSink.ItemTypeMisc, AnalyticsSourceSink.ItemPartAds, AnalyticsSourceSink.ItemPartTaskPoup);

    static TaskTokens Tokens => TrackingEvents.Current.Tasks;

    public static void Paid(int stars) =>
        AnalyticsSourceSink.Sink(Currencies.Star, stars, AnalyticsSourceSink.ItemTypeMisc, AnalyticsSourceSink.ItemPartSkipScenario);

    public static void VideoWatched(int coins, int videosToday)
    {
        GameAnalytics.SendAdvTaskList(videosToday);
        AdjustEvents.Adv<AdvCompleteEvent>(VideoAdType.Task, new() { CoinAmount = coins });
    }

    public static void CardShown(TaskModel task)
    {
        if (task.Id == FirstCardTask) Tracker.Adjust.SendEventOnce(Tokens.FirstCard);
        if (task.Id == SecondCardTask) Tracker.Adjust.SendEvent(Tokens.SecondCard);
    }

    public static void LessonsBegun()
    {
        Tracker.Metrix.SendEvent(Tokens.MetrixTutorialStart);
        FirebaseAnalytics.TutorialStart();
    }

    public static void CardTapped()
    {
        Tracker.Adjust.SendEvent(Tokens.CardTapped);
        ReportTutorialStep("10002", "TapNewTaskButton", level: 1);
    }

    public static void ListExplained()
    {
        if (AdjustPref.MarkTutorialStep(Tokens.ListExplained)) Tracker.Adjust.SendEvent(Tokens.ListExplained);
        ReportTutorialStep("10003", "TaskManagerInstruction", level: 1);
    }

    public static void FirstDoItTapped()
    {
        if (AdjustPref.MarkTutorialStep(Tokens.FirstDoIt)) Tracker.Adjust.SendEvent(Tokens.FirstDoIt);
    }

    public static void TriedWithoutStars() => ReportTutorialStep("10004", "TapDoItButton", level: 1);

    public static void TaskButtonTapped()
    {
        Tracker.Adjust.SendEvent(Tokens.TaskButton);
        ReportTutorialStep("10011", "TaskManagerButton", level: 2);
    }

    public static void DoItTapped()
    {
        Tracker.Adjust.SendEvent(Tokens.DoIt);
        ReportTutorialStep("10012", "DoItButton", level: 2);
    }

    /// <param name="id">The step's ID in the reports. It looks like the ID of a task, but isn't one.</param>
    static void ReportTutorialStep(string id, string name, int level) => GameAnalytics.EventTutorial(id, name, level, isFromCore: false);
}
