using Wemble.Ui;

namespace Wemble.Meta;

/// <summary>A dialog with the day's tasks only, without the tab for messages.</summary>
public sealed class TaskManagerPopup : TaskListPopup
{
    public const string Path = "popups/task-manager";

    protected override Component Build() =>
        Kit.Panel(Look.Normal, LocalizationTerms.Inbox.Buttons.Task.Title, CloseSelf, List()).Wide(PanelWidth);
}
