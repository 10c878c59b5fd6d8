using Wemble.Meta;

namespace Wemble.Events;

/// <summary>Plays the scene in which Uncle Pinwheel opens the fair. Afterwards a lesson points at the fair's icon.</summary>
sealed class DecorationEventStartupTaskRunner : IStartupTaskRunner
{
    static DecorationEventContainer Fair => DecorationEventContainer.Current;

    public FeaturesType GetFeatureType() => FeaturesType.DecorationEvent;
    public bool CheckConditionsToPlayTask() => Fair.IsStartTaskDue;
    public TaskModel GetTask() => Fair.DecorationEventConfig.GetStartTaskModel();
    public TaskRunType GetTaskRunType() => Fair.DecorationEventConfig.startTaskRunType;
    public bool ShouldStopTaskScheduler() => true;

    public void OnAfterTaskDone()
    {
        Fair.OnStartTaskShown();
        MetaContainer.MetaHudPanel!.Object.Add(new DecorationEventIconHudTutorial());
    }
}
