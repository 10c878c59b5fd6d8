using Wemble.Foundation;
using Wemble.Host;

namespace Wemble.LiveOps.Providers;

/// <summary>A feature's providers, in the order in which they are run.</summary>
public sealed record LiveOpsConfigurationModel(params ILiveOpsModelProvider[] LiveOpsModelProviders);

public interface ILiveOpsController : IService
{
    /// <summary>Returns at the first wait. A provider that fails does not stop the next; one that throws does.</summary>
    void CollectLiveOpsData(LiveOpsConfigurationModel configuration, Action<LiveOpsModelCollectionFailReason>? onFailed = null);
}

public sealed class LiveOpsController : ILiveOpsController
{
    public void CollectLiveOpsData(LiveOpsConfigurationModel configuration, Action<LiveOpsModelCollectionFailReason>? onFailed = null) =>
        Run.Current.Watch(Collect(configuration, onFailed), "collecting a live event");

    static async Task Collect(LiveOpsConfigurationModel configuration, Action<LiveOpsModelCollectionFailReason>? onFailed)
    {
        foreach (var provider in configuration.LiveOpsModelProviders)
        {
            LiveOpsModelCollectionResult result;
            try { result = await provider.CollectModelData(); }
            catch (Exception e)
            {
                onFailed?.Invoke(LiveOpsModelCollectionFailReason.NotFound);
                Run.Current.Note($"Exception Occured Trying To CollectModelData:{provider.GetType().Name} \nException: {e}");
                throw;
            }
            if (!result.IsSucceed) onFailed?.Invoke(result.FailReason);
        }
    }
}
