using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Meta;

public enum InboxTabsState { TaskTab = 0, InboxMessageTab = 1 }

/// <summary>The dialog that the task button opens. It has a tab with the day's tasks and a tab with the messages of features.</summary>
public sealed class TaskInboxPopup : TaskListPopup
{
    public const string Path = "popups/task-inbox";
    const float BelowTabs = 40;

    readonly InboxTabsState[] tabs = InboxConfig.CurrentTabs;

    public InboxTabsState Tab { get; private set; }

    protected override Component Build() => Layers(TabbedPanel(
        Tabs(Array.IndexOf(tabs, Tab), index => TryToChangeTab(tabs[index]), [.. tabs.Select(TitleOf)]),
        CloseSelf,
        Tab == InboxTabsState.TaskTab ? List() : Part("messages", new InboxMessageTab()).Size(TaskList.Width, TaskList.Height))
        .Wide(PanelWidth)).Pad(0, BelowTabs * 2, 0, 0);

    static string TitleOf(InboxTabsState tab) =>
        tab == InboxTabsState.TaskTab ? LocalizationTerms.Inbox.Buttons.Task.Title : LocalizationTerms.Tasks.Messages;

    public void TryToChangeTab(InboxTabsState tab)
    {
        if (tab == Tab || !tabs.Contains(tab) || TaskClickLocker.Any) return;
        PlindoAudio.Play(AudioLibrary.SWEEPING);
        Tab = tab;
        Rebuild();
    }
}
