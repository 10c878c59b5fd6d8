using Wemble.Foundation;
using Wemble.Host;

namespace Wemble.Meta;

/// <summary>Leads the player through the story on the map.</summary>
public sealed class StoryFlow : Component
{
    /// <summary>The stars are paid: a game that ends from here on plays the task at its next start.</summary>
    public void DoTaskAndCloseTaskManager(TaskModel task)
    {
        Run.Get<ResumeRecord>().TaskStarted(task.Id);
        MainContainer.PopupManager.RemoveAllDialogs();
        MetaContainer.MetaGameController!.RunScenarioTask(task);
    }

    public static void ShowPopupTaskManager()
    {
        var popups = MainContainer.PopupManager;
        if (!popups.TryToGetPopup<TaskInboxPopup>(out _)) popups.ShowDialog<TaskInboxPopup>(TaskInboxPopup.Path);
    }
}
