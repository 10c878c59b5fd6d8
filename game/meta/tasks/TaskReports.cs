using Wemble.AdsAnalytics;
using Wemble.Inventory;

namespace Wemble.Meta;

/// <summary>What the task list and its lessons tell the services: where stars go, and where new players stop.</summary>
static class TaskReports
{
    const int FirstCardTask = 10002, SecondCardTask = 10003;

    public static RewardSource DayGift => new(AnalyticsSourceSink.ItemTypeEndOfDay, AnalyticsSourceSink.ItemPartDefault);
    public static RewardSource Film => new(AnalyticsSourceSink.ItemTypeMisc, AnalyticsSourceSink.ItemPartAds, AnalyticsSourceSink.ItemPartTaskPoup);

    static TaskTokens Names => TrackingEvents.Current.Tasks;

    public static void Paid(int stars) =>
        AnalyticsSourceSink.Sink(Currencies.Star, stars, AnalyticsSourceSink.ItemTypeMisc, AnalyticsSourceSink.ItemPartSkipScenario);

    public static void FilmWatched(int coins, int filmsToday)
    {
        GameAnalytics.SendAdvTaskList(filmsToday);
        AdjustEvents.Adv<AdvCompleteEvent>(VideoAdType.Task, new() { CoinAmount = coins });
    }

    public static void CardShown(TaskModel task)
    {
        if (task.Id == FirstCardTask) Tracker.Adjust.SendEventOnce(Names.FirstCard);
        if (task.Id == SecondCardTask) Tracker.Adjust.SendEvent(Names.SecondCard);
    }

    public static void LessonsBegun()
    {
        Tracker.Metrix.SendEvent(Names.MetrixTutorialStart);
        FirebaseAnalytics.TutorialStart();
    }

    public static void CardTapped()
    {
        Tracker.Adjust.SendEvent(Names.CardTapped);
        Step("10002", "TapNewTaskButton", level: 1);
    }

    public static void ListExplained()
    {
        if (AdjustPref.MarkTutorialStep(Names.ListExplained)) Tracker.Adjust.SendEvent(Names.ListExplained);
        Step("10003", "TaskManagerInstruction", level: 1);
    }

    public static void FirstDoItTapped()
    {
        if (AdjustPref.MarkTutorialStep(Names.FirstDoIt)) Tracker.Adjust.SendEvent(Names.FirstDoIt);
    }

    public static void TriedWithoutStars() => Step("10004", "TapDoItButton", level: 1);

    public static void TaskButtonTapped()
    {
        Tracker.Adjust.SendEvent(Names.TaskButton);
        Step("10011", "TaskManagerButton", level: 2);
    }

    public static void DoItTapped()
    {
        Tracker.Adjust.SendEvent(Names.DoIt);
        Step("10012", "DoItButton", level: 2);
    }

    static void Step(string id, string name, int level) => GameAnalytics.EventTutorial(id, name, level, isFromCore: false);
}
