using Wemble.Foundation;
using Wemble.Host;
using Wemble.Inventory;
using Wemble.Level;
using Wemble.LiveOps;
using Wemble.Meta;
using Wemble.Shop;
using Wemble.Ui;

namespace Wemble.Passes;

/// <summary>Makes this room's scenes, dialogs and services known to the run, and plugs them in.</summary>
static class PassesSetup
{
    public static void Register(Run run)
    {
        MiniSeasonPassSetup.Register(run);
        SeasonPassSetup.Register(run);
    }
}
