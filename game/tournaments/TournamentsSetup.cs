using Wemble.Foundation;
using Wemble.Host;
using Wemble.Inventory;
using Wemble.Level;
using Wemble.LiveOps;
using Wemble.Meta;
using Wemble.Shop;
using Wemble.Ui;

namespace Wemble.Tournaments;

/// <summary>Makes this room's scenes, dialogs and services known to the run, and plugs them in.</summary>
static class TournamentsSetup
{
    public static void Register(Run run)
    {
        RocketTournamentSetup.Register(run);
        TournamentSetup.Register(run);
    }
}
