using Wemble.Foundation;

namespace Wemble.LiveOps.Collectors;

/// <summary>A model and who fills it.</summary>
public sealed record LiveOpsConfigurationModel(ILiveOpsDataModel LiveOpsDataModel, ILiveOpsDataCollector LiveOpsDataCollector)
{
    /// <summary>With the collector that asks the server.</summary>
    public static LiveOpsConfigurationModel Of<T>(T model) where T : class, ILiveOpsDataModel<T> => new(model, new MWLiveOpsDefaultDataCollector<T>());
}

public interface ILiveOpsDataCollectorController : IService
{
    /// <summary>For the whole run; a model keeps its first collector.</summary>
    void Register(LiveOpsConfigurationModel configuration);

    /// <summary>The outcome arrives in the model.</summary>
    Task TryToCollectLiveOpsData<T>(T model) where T : ILiveOpsDataModel;
}

public sealed class LiveOpsDataCollectorController : ILiveOpsDataCollectorController
{
    readonly Dictionary<object, ILiveOpsDataCollector> collectors = new(ReferenceEqualityComparer.Instance);

    public void Register(LiveOpsConfigurationModel configuration) => collectors.TryAdd(configuration.LiveOpsDataModel, configuration.LiveOpsDataCollector);

    public async Task TryToCollectLiveOpsData<T>(T model) where T : ILiveOpsDataModel
    {
        if (!collectors.TryGetValue(model, out var known)) throw new InvalidOperationException($"The model of '{model.GetKey()}' has no collector. Register it first.");
        if (known is ILiveOpsDataCollector<T> collector) await collector.CheckActivationStatus(model);
    }
}
