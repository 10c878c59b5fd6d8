namespace Wemble.AdsAnalytics;

/// <summary>What a feature knows of an event. The rest comes from the event's configuration and from the player's state.</summary>
public abstract record EventRequirement(SinkAndSourceData SinkAndSourceData);

/// <param name="MovesLeft">When the level was won or left.</param>
/// <param name="OpenTargets">How many targets are not reached.</param>
public sealed record MatchEventRequirement(SinkAndSourceData SinkAndSourceData, DifficultyUi Difficulty, int MovesLeft = 0, int OpenTargets = 0)
    : EventRequirement(SinkAndSourceData);

public sealed record AdvEventRequirement(SinkAndSourceData SinkAndSourceData, VideoAdType AdvZone) : EventRequirement(SinkAndSourceData);

public sealed record PurchaseEventRequirement(SinkAndSourceData SinkAndSourceData, PurchaseAdjustData PurchaseAdjustData) : EventRequirement(SinkAndSourceData);

/// <param name="LiveOpsId">Of the event that the surface shows.</param>
public sealed record SponsorEventRequirement(SinkAndSourceData SinkAndSourceData, int LiveOpsId) : EventRequirement(SinkAndSourceData);
