using Wemble.Meta;

namespace Wemble.Events;

/// <summary>Uncle Pinwheel announces the fair; then a hand points at its icon.</summary>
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
        Fair.Introduced();
        MetaContainer.MetaHudPanel!.Object.Add(new DecorationEventIconHudTutorial());
    }
}
