using Wemble.Host;

namespace Wemble.Online;

/// <summary>Makes this room's scenes, dialogs and services known to the run, and plugs them in.</summary>
static class OnlineSetup
{
    public static void Register(Run run) { }
}
