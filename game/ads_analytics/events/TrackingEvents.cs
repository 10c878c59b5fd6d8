using Wemble.Host;

namespace Wemble.AdsAnalytics;

/// <summary>The names that the services gave to the game's events: content/data/TrackingEvents.json.</summary>
public sealed class TrackingEvents
{
    public string AdjustFirstOpen = "", AdjustAppOpen = "", MetrixFirstOpen = "", MetrixAppOpen = "";

    public static TrackingEvents Current => Run.Current.Get<Assets>().Load<TrackingEvents>("data/TrackingEvents")!;
}
