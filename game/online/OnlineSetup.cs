using Wemble.Foundation;
using Wemble.Host;
using Wemble.Inventory;
using Wemble.Ui;

namespace Wemble.Online;

/// <summary>Makes this room's scenes, dialogs and services known to the run, and plugs them in.</summary>
static class OnlineSetup
{
    public static void Register(Run run) { }
}
