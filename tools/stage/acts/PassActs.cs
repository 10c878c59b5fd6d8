using Wemble.Ui;

namespace Wemble.Stage;

static class PassActs
{
    [SwitchOn]
    static void Passes(Run run)
    {
        var pass = MainContainer.MiniSeasonPassContainer;
        bool comes = !TranslationUtil.IsEnglish();  // English players never get it
        (pass.IsCurrentlyActivated, pass.IsTutorialDone, pass.MedalsTable) = (comes, true, [new() { medalCount = 2 }]);
        MainContainer.MetaInventory.Booster5ExtraMoves = 2;
    }
}
