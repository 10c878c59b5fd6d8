using Wemble.Ui;

namespace Wemble.AdsAnalytics;

/// <summary>Makes the whole record of an event: its own configuration, the player's state, and what its caller knows.</summary>
public interface IAdjustEventDataFactory : IService
{
    AdjustEventData CreateDefaultAdjustEventData<T>(AdjustEvent<T> kind, T requirement) where T : EventRequirement;
}

sealed class AdjustEventDataFactory : IAdjustEventDataFactory
{
    const string BaseDirectoryPath = "AdjustEventConfigs";

    public AdjustEventData CreateDefaultAdjustEventData<T>(AdjustEvent<T> kind, T requirement) where T : EventRequirement =>
        kind.SetEventData(requirement, LocalizationUtil.LoadSingleConfig<AdjustEventConfig>(BaseDirectoryPath, kind.GetConfigAddress())
            ?? throw new FileNotFoundException($"{BaseDirectoryPath} lacks {kind.GetConfigAddress()}."));
}
