using Wemble.Ui;

namespace Wemble.Stage;

static class PassActs
{
    [SwitchOn]
    static void Passes(Run run)
    {
        var pass = MainContainer.MiniSeasonPassContainer;
        bool comes = !TranslationUtil.IsEnglish();  // nor do its pictures
        (pass.IsCurrentlyActivated, pass.IsTutorialDone, pass.MedalsTable) = (comes, true, [new() { medalCount = 2 }]);
        MainContainer.MetaInventory.Booster5ExtraMoves = 2;
    }
}
