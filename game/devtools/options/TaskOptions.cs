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
    [Option("A day of the story."), Range(1, 100)]
    public int Day { get; set; } = 1;

    [Option("A task of that day; the first is its opening scene."), Range(1, 100)]
    public int TaskIndex { get; set; } = 1;

    [Option("Going to a task also gives a million stars.")]
    public bool InfinityStars { get; set; }

    [Option("Going to a task also opens the last level.")]
    public bool MaxLevels { get; set; }

    [Option("Stores Day and starts from the splash, which fetches the days up to it.", OptionPlace.Map, ClosesPanel = true)]
    public void DownloadContentUntilDay()
    {
        var store = run.Get<MetaDataRepository>();
        if (Day > store.DayCount) throw new FormatException($"The story has {store.DayCount} days.");
        ScenarioPrefs.MetaV2NormalUser = false;
        store.SaveDay(Day);
        StoryRehearsal.SetMetaTutorialDone();
        run.Scenes.Open(SplashScene.Path);
    }

    [Option("Marks all before Day and TaskIndex as finished; the town stays as it is.", OptionPlace.Map, ClosesPanel = true)]
    public void SetDataBaseForTask()
    {
        if (Chosen is not { } task) return;
        StoryRehearsal.SetDataBase(task.Id);
        run.Scenes.Open(run.Scenes.Active);
    }

    [Option("Goes to Day and TaskIndex, with the town as a player would have left it.", OptionPlace.Map, ClosesPanel = true)]
    public void CreateAllItemBeforeTask()
    {
        if (Chosen is not { } task) return;
        if (InfinityStars) MainContainer.MetaInventory.CurrentStar = 1_000_000;
        if (MaxLevels) MainContainer.MetaInventory.LastLevel = run.Get<LevelSource>().LastLevel;
        StoryRehearsal.SetMetaTutorialDone();
        StoryRehearsal.StartAt(task.Id);
        run.Scenes.Open(SplashScene.Path);
    }

    [Option("Plays the scene of Day and TaskIndex, unpaid, in the town as it is just before.", ClosesPanel = true)]
    public void PlayChosenTask()
    {
        if (Chosen is not { } task) return;
        StoryRehearsal.TestAtNextEntry(task);
        StoryRehearsal.DoAllPreviousTask(task.Id);
    }

    [Option("Plays the opening scene of Day, in the town as it is.", OptionPlace.Map, ClosesPanel = true)]
    public void TaskTest()
    {
        if (StoryRehearsal.TaskAt(Day, 1) is { } task) MetaContainer.MetaGameController!.RunScenarioTask(task);
    }

    TaskModel? Chosen => StoryRehearsal.TaskAt(Day, TaskIndex);
}
