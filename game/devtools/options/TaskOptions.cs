/*
 * Debug actions that move the player to a chosen place in the story. The developer sets Day and
 * TaskIndex first; they keep their values between runs, and ChosenTask looks up the matching task
 * when an action reads it. The actions pass that task to StoryRehearsal, which changes the
 * progress, and several then open a scene so that it loads with the new state. An action that
 * finds no task returns before it changes anything.
 */
using System.ComponentModel;
using System.ComponentModel.DataAnnotations;
using Wemble.Level;
using Wemble.Map;
using Wemble.Meta;
using Wemble.Splash;

namespace Wemble.DevTools;

[Category("Tasks")]
sealed class TaskOptions(Run run)
{
    [Option("The day of the story that the actions of this group use."), Range(1, 100)]
    public int Day { get; set; } = 1;

    [Option("The number of the task in its day. The first one is the opening scene."), Range(1, 100)]
    public int TaskIndex { get; set; } = 1;

    [Option("Whether CreateAllItemBeforeTask also gives a million stars.")]
    public bool InfinityStars { get; set; }

    [Option("Whether CreateAllItemBeforeTask also opens the last level.")]
    public bool MaxLevels { get; set; }

    /// <summary>
    /// DebugOptionSet.ValuesOf compares the words of this text with property names, case included.
    /// The word "Day" is what puts the editor for Day beside the Run button, so a rewording can
    /// remove it.
    /// </summary>
    [Option("Makes Day the current day. The splash downloads the story up to it.", OptionPlace.Map, ClosesPanel = true)]
    public void DownloadContentUntilDay()
    {
        var store = run.Get<MetaDataRepository>();
        // The range lets Day go up to 100, whatever the story's length. With 30 days, 30 passes
        // and 31 throws, before anything is stored; RunAction writes the message to the console.
        if (Day > store.DayCount) throw new FormatException($"The story has {store.DayCount} days.");
        ScenarioPrefs.MetaV2NormalUser = false;  // false tells the map to rebuild the town by replaying the story
        store.SaveDay(Day);
        StoryRehearsal.SetMetaTutorialDone();
        run.Scenes.Open(SplashScene.Path);
    }

    [Option("Finishes all tasks before Day and TaskIndex, but leaves the town as it is.", OptionPlace.Map, ClosesPanel = true)]
    public void SetDataBaseForTask()
    {
        if (ChosenTask is not { } task) return;
        StoryRehearsal.SetDataBase(task.Id);
        run.Scenes.Open(run.Scenes.Active);
    }

    [Option("Goes to Day and TaskIndex, with all tasks before it done, also in the town.", OptionPlace.Map, ClosesPanel = true)]
    public void CreateAllItemBeforeTask()
    {
        if (ChosenTask is not { } task) return;
        // When the switch is off, the stars stay as they are; they aren't set back.
        if (InfinityStars) MainContainer.MetaInventory.CurrentStar = 1_000_000;
        if (MaxLevels) MainContainer.MetaInventory.LastLevel = run.Get<LevelSource>().LastLevel;
        StoryRehearsal.SetMetaTutorialDone();
        StoryRehearsal.StartAt(task.Id);
        run.Scenes.Open(SplashScene.Path);
    }

    [Option("Plays the task at Day and TaskIndex for free, with all tasks before it done.", ClosesPanel = true)]
    public void PlayChosenTask()
    {
        if (ChosenTask is not { } task) return;
        // This has to come first, because the next call opens the map, and the map must already
        // know which task to play.
        StoryRehearsal.TestAtNextEntry(task);
        StoryRehearsal.DoAllPreviousTask(task.Id);  // also opens the map, which then plays the task
    }

    [Option("Plays the opening scene of Day, in the town as it is now.", OptionPlace.Map, ClosesPanel = true)]
    public void TaskTest()
    {
        // The controller isn't null here: RunAction refuses an action for the map until the map is
        // initialized. TaskIndex plays no part.
        if (StoryRehearsal.TaskAt(Day, 1) is { } task) MetaContainer.MetaGameController!.RunScenarioTask(task);
    }

    TaskModel? ChosenTask => StoryRehearsal.TaskAt(Day, TaskIndex);
}
