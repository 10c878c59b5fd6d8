using Wemble.Foundation;
using Wemble.Host;
using Wemble.Inventory;
using Wemble.LiveOps;
using Wemble.Ui;

namespace Wemble.AdsAnalytics;

/// <summary>Makes this room's scenes, dialogs and services known to the run, and plugs them in.</summary>
static class AdsAnalyticsSetup
{
    public static void Register(Run run) { }
}
