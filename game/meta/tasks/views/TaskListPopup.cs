using Wemble.Ui;

namespace Wemble.Meta;

/// <summary>A dialog that shows the day's <see cref="TaskList"/>. It stays while a star flies or a done task is counted.</summary>
public abstract class TaskListPopup : BasePopup
{
    protected const float PanelWidth = 1400;

    /// <summary>While it is held, nothing in the dialog answers.</summary>
    public Busy TaskClickLocker { get; } = new("the task list");

    protected override bool HidesUnderOtherDialogs => true;

    protected override void OnCreated()
    {
        base.OnCreated();
        var store = Run.Get<MetaDataRepository>();
        if (store.HasTaskManagerNotif) store.HasTaskManagerNotif = false;
        Run.Get<MapLessons>().ListOpened();
        ConfigDayModel();
    }

    /// <summary>Whoever opens it, a greeting too, it shows the day as it is stored.</summary>
    void ConfigDayModel() => Run.Get<TaskStates>().LoadDataToRepo();

    protected Component List() => Parts.Part("list", new TaskList(TaskClickLocker)).Size(TaskList.Width, TaskList.Height);

    public override void CloseSelf()
    {
        if (!TaskClickLocker.Any) base.CloseSelf();
    }
}
