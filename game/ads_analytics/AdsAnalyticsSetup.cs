using Wemble.Host;

namespace Wemble.AdsAnalytics;

/// <summary>Makes this room's scenes, dialogs and services known to the run, and plugs them in.</summary>
static class AdsAnalyticsSetup
{
    public static void Register(Run run) { }
}
