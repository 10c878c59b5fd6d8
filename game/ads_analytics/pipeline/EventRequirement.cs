namespace Wemble.AdsAnalytics;

/// <summary>
/// The values that the caller must pass to report an event. The other parameters come from the event's configuration and from the player's
/// state.
/// </summary>
public abstract record EventRequirement(SinkAndSourceData SinkAndSourceData);

/// <param name="MovesLeft">The moves that the player had left when the level was won or left.</param>
/// <param name="OpenTargets">How many targets of the level the player hasn't reached.</param>
public sealed record MatchEventRequirement(SinkAndSourceData SinkAndSourceData, DifficultyUi Difficulty, int MovesLeft = 0,
    int OpenTargets = 0)
    : EventRequirement(SinkAndSourceData);

public sealed record AdvEventRequirement(SinkAndSourceData SinkAndSourceData, VideoAdType AdvZone) : EventRequirement(SinkAndSourceData);

public sealed record PurchaseEventRequirement(SinkAndSourceData SinkAndSourceData, PurchaseAdjustData PurchaseAdjustData)
    : EventRequirement(SinkAndSourceData);

/// <param name="LiveOpsId">The id of the sponsor's event.</param>
public sealed record SponsorEventRequirement(SinkAndSourceData SinkAndSourceData, int LiveOpsId) : EventRequirement(SinkAndSourceData);
