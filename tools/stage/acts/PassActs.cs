/*
 * Turns the mini season pass on with its tutorial done and one medal-table entry of 2, but off in
 * English.
 */
using Wemble.Ui;

namespace Wemble.Stage;

static class PassActs
{
    [SwitchOn]
    static void Passes(Run run)
    {
        var pass = MainContainer.MiniSeasonPassContainer;
        pass.IsCurrentlyActivated = !TranslationUtil.IsEnglish();  // English players never get this pass
        pass.IsTutorialDone = true;
        pass.MedalsTable = [new() { medalCount = 2 }];
        MainContainer.MetaInventory.Booster5ExtraMoves = 2;
    }
}
