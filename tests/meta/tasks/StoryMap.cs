using Wemble.DevTools;
using Wemble.Meta;
using Wemble.Ui;

namespace Wemble.Tests.Meta;

/// <summary>Steps that many tests of the tasks need.</summary>
static class StoryMap
{
    public static MetaDataRepository Store => Run.Current.Get<MetaDataRepository>();
    public static TaskModel? Playing => MetaContainer.ScenarioPlayer?.Playing;
    public static int[] OpenTasks => [.. Store.CurrentTasks.Select(task => task.Id)];

    public static MapScene Before(int taskId, int stars, string? data = null, Action? prepare = null) => new(() =>
    {
        TranslationUtil.SetEnglish();
        StoryRehearsal.StartAt(taskId);
        (MapScene.Inventory.CurrentStar, MapScene.Inventory.LastLevel) = (stars, 5);
        prepare?.Invoke();
    }, data);

    public static void OpenList(this MapScene map)
    {
        map.Until("the task button is in reach", () => map.Hand.TryTap("task"));
        map.Run.Play(.6);
    }

    /// <summary>Pays for a task in the open task list, and waits until its scene plays.</summary>
    public static void Pay(this MapScene map, int taskId)
    {
        map.Until("the list is ready", () => MapScene.Popups.Top is TaskListPopup { TaskClickLocker.Any: false }
            && map.Hand.TryTap($"do {taskId}"));
        map.Until("its scene plays", () => Playing?.Id == taskId);
    }

    /// <summary>Skips the scene as far as a player can skip it, and answers its questions.</summary>
    public static void SkipScene(this MapScene map)
    {
        var (task, spectator) = (Playing, new Spectator(map.Run) { TakesTimeToRead = false });
        map.Until("the scene is over", () =>
        {
            if (Playing != task) return true;
            MetaContainer.ScenarioPlayer!.SkipAll();
            spectator.AnswerIfReady();
            return false;
        });
    }

    /// <summary>Waits for the lesson with this text, and clicks where it points.</summary>
    public static void Learn(this MapScene map, string words)
    {
        map.Until($"the lesson '{words}' shows", () => Spotlight.Shown != null
            && map.Hand.Sees(words) && !MainContainer.LoadingCanvas.IsActive);
        map.Run.Play(.7);
        map.Hand.TapAt(Spotlight.Shown!.PlaceToClick);
    }

    public static void InFolder(Action<string> play)
    {
        using var folder = new TempFolder();
        play(folder);
    }
}
