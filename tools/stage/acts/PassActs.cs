using Wemble.Foundation;
using Wemble.Host;
using Wemble.Passes;

namespace Wemble.Stage;

static class PassActs
{
    [SwitchOn]
    static void Passes(Run run)
    {
        foreach (var pass in new Pass[] { MainContainer.SeasonPassContainer, MainContainer.MiniSeasonPassContainer })
            (pass.IsCurrentlyActivated, pass.PointsInCurrentState, pass.PointsAfterOneTimeLose) = (true, 5, 3);
        MainContainer.MetaInventory.Booster5ExtraMoves = 2;
    }
}
