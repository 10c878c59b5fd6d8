using Wemble.Meta;

namespace Wemble.Stage;

static class TaskActs
{
    /// <summary>
    /// The list of tasks for a player who has <c>--stars N</c> and is about to begin the task <c>--task ID</c>. <c>--done</c>: the player
    /// has just played that task. <c>--alone</c>: the list in its own dialog instead of the inbox.
    /// </summary>
    [Act("tasks")]
    static void ShowList(Run run, Options options)
    {
        int id = options.Int("task", TaskStates.FirstPaidTask + 1);
        StoryRehearsal.StartAt(id);
        MainContainer.MetaInventory.CurrentStar = options.Int("stars", 3);
        Acts.OpenMap(run);
        if (options.Has("done")) run.Get<TaskStates>().UpdateTaskStates(run.Get<MetaDataRepository>().FindTask(id)!);
        MainContainer.PopupManager.ShowDialog<TaskListPopup>(options.Has("alone") ? TaskManagerPopup.Path : TaskInboxPopup.Path);
    }

    /// <summary>
    /// The first visit to the map, with its tutorials. Use <c>--level 1</c> for a new player, and <c>--level 2 --stars 1</c> for one who
    /// has won a level. <c>--opening</c>: with the opening scene of the story.
    /// </summary>
    [Act("first-visit", OpensDialog = false, Samples = ["--level 1", "--level 2 --stars 1"])]
    static void VisitFirst(Run run, Options options)
    {
        MainContainer.MetaInventory.CurrentStar = options.Int("stars", 0);
        if (!options.Has("opening")) StoryRehearsal.SetDataBase(TaskStates.FirstPaidTask);  // the opening scene counts as played
        run.Scenes.Open("Meta");
    }
}
