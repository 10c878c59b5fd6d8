using Wemble.Meta;

namespace Wemble.Stage;

static class TaskActs
{
    /// <summary>The list before <c>--task</c>, with <c>--stars</c>. With <c>--done</c> that task has just been played.</summary>
    [Act("tasks")]
    static void ShowList(Run run, Options options)
    {
        int id = options.Int("task", 10002);
        StoryRehearsal.StartAt(id);
        MainContainer.MetaInventory.CurrentStar = options.Int("stars", 3);
        Acts.OpenMap(run);
        if (options.Has("done")) run.Get<TaskStates>().UpdateTaskStates(run.Get<MetaDataRepository>().FindTask(id)!);
        MainContainer.PopupManager.ShowDialog<TaskListPopup>(options.Has("alone") ? TaskManagerPopup.Path : TaskInboxPopup.Path);
    }

    /// <summary>The map as a player finds it who has seen nothing of the story: new with <c>--level 1</c>, or with <c>--stars</c> saved up.</summary>
    [Act("first-visit", OpensDialog = false)]
    static void VisitFirst(Run run, Options options)
    {
        MainContainer.MetaInventory.CurrentStar = options.Int("stars", 0);
        if (!options.Has("opening")) StoryRehearsal.SetDataBase(StoryRehearsal.FirstTask);
        run.Scenes.Open("Meta");
    }
}
