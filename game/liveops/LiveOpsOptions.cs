using System.ComponentModel;

namespace Wemble.LiveOps;

/// <summary>The options for live events in the developer's panel.</summary>
[Category("Live Events")]
public sealed class LiveOpsOptions
{
    [Option("The key of an event of the server's calendar.")]
    public string EventName { get; set; } = "ProgressiveOffer";

    [Option("Asks the server about EventName, and writes its answer.")]
    public void CollectEvent() => Run.Current.Watch(Collect(Run.Current), "collecting a live event");

    async Task Collect(Run run)
    {
        var answer = await DependencyInjector.Instance!.GetDependency<ILiveOpsController>()!.CollectLiveOpsData(EventName);
        var status = answer.Entries == null ? LiveOpsStatus.NoInternet : answer.ActivationModel.LiveOpsStatus;
        run.Note($"ActivationModel Changed: LiveOpsStatus:{status}");
        foreach (var (key, data) in answer.ActiveEntry?.EventDefinition.LiveOpsConfigs.FirstOrDefault()?.PayLoad ?? [])
            run.Note($"DataModelChanged Changed: {key}:{data}");
    }
}
