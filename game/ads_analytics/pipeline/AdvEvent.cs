namespace Wemble.AdsAnalytics;

/// <summary>
/// Events about rewarded videos, from the offer to the reward. They all have the same parameters, but each has its own configuration.
/// </summary>
public abstract class AdvEvent(string name) : AdjustEvent<AdvEventRequirement>($"AdvEventConfigs/Adv{name}EventConfig")
{
    protected override void SetOwnParameters(AdjustEventData data, AdvEventRequirement video, AdjustEventConfig config)
    {
        data.PageSource = $"{AdHandler.ServiceName}".ToLowerInvariant();
        data.PageNumber = $"{ToAdvZoneId(video.AdvZone)}";
        SetBoostersAndTools(data, config, video.SinkAndSourceData);
    }

    /// <summary>The number that reports use for a placement.</summary>
    static int ToAdvZoneId(VideoAdType placement) => placement switch
    {
        VideoAdType.DoubleCoin => 1, VideoAdType.Task => 2, VideoAdType.LuckyWheel => 3, VideoAdType.LuckyClaw => 4, VideoAdType.Heart => 5,
        VideoAdType.Tv => 6, VideoAdType.ExtraMove => 7, VideoAdType.LevelStart => 8, VideoAdType.PowerUp => 9, _ => 0,
    };
}

public sealed class AdvRequestEvent() : AdvEvent("Request");
public sealed class AdvReadyEvent() : AdvEvent("Ready");
public sealed class AdvNotAvailableEvent() : AdvEvent("NotAvailable");
public sealed class AdvIncompleteEvent() : AdvEvent("Incomplete");
public sealed class AdvCompleteEvent() : AdvEvent("Complete");
