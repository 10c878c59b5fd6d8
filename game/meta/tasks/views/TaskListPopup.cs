using Wemble.Ui;

namespace Wemble.Meta;

/// <summary>A dialog with the day's <see cref="TaskList"/>. It can't be closed while a star flies or a done task is counted.</summary>
public abstract class TaskListPopup : BasePopup
{
    protected const float PanelWidth = 1400;

    /// <summary>While somebody holds this, the buttons of the dialog have no effect.</summary>
    public Busy TaskClickLocker { get; } = new("the task list");

    protected override bool HidesUnderOtherDialogs => true;

    protected override void OnCreated()
    {
        base.OnCreated();
        var store = Run.Get<MetaDataRepository>();
        if (store.HasTaskManagerNotif) store.HasTaskManagerNotif = false;  // removes the badge from the task button
        Run.Get<MapLessons>().OnTaskListOpened();
        ConfigDayModel();
    }

    /// <summary>Loads the stored state of the day's tasks, so that the list is up to date.</summary>
    void ConfigDayModel() => Run.Get<TaskStates>().LoadDataToRepo();

    protected Component List() => Parts.Part("list", new TaskList(TaskClickLocker)).Size(TaskList.Width, TaskList.Height);

    public override void CloseSelf()
    {
        if (!TaskClickLocker.Any) base.CloseSelf();
    }
}
