using Wemble.Ui;

namespace Wemble.AdsAnalytics;

/// <summary>
/// Creates the parameters of an event from the event's configuration, the player's state, and the values that the caller passes.
/// </summary>
public interface IAdjustEventDataFactory : IService
{
    AdjustEventData CreateDefaultAdjustEventData<T>(AdjustEvent<T> kind, T values) where T : EventRequirement;
}

sealed class AdjustEventDataFactory : IAdjustEventDataFactory
{
    const string BaseDirectoryPath = "AdjustEventConfigs";

    public AdjustEventData CreateDefaultAdjustEventData<T>(AdjustEvent<T> kind, T values) where T : EventRequirement
    {
        var config = LocalizationUtil.LoadSingleConfig<AdjustEventConfig>(BaseDirectoryPath, kind.GetConfigAddress())
            ?? throw new FileNotFoundException($"{BaseDirectoryPath} lacks {kind.GetConfigAddress()}.");
        return kind.SetEventData(values, config);
    }
}
