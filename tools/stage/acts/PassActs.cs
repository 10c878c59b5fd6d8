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
            (pass.IsCurrentlyActivated, pass.IsTutorialDone, pass.MedalsTable) = (true, true, [new() { medalCount = 2 }]);
        MainContainer.MetaInventory.Booster5ExtraMoves = 2;
    }
}
