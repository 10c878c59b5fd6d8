using Wemble.Host;

namespace Wemble.Clan;

/// <summary>Makes this room's scenes, dialogs and services known to the run, and plugs them in.</summary>
static class ClanSetup
{
    public static void Register(Run run) { }
}
