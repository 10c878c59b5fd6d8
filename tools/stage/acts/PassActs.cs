namespace Wemble.Stage;

static class PassActs
{
    [SwitchOn]
    static void Passes(Run run)
    {
        var pass = MainContainer.MiniSeasonPassContainer;
        (pass.IsCurrentlyActivated, pass.IsTutorialDone, pass.MedalsTable) = (true, true, [new() { medalCount = 2 }]);
        MainContainer.MetaInventory.Booster5ExtraMoves = 2;
    }
}
