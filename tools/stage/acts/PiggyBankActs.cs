/*
 * Switches the piggy bank on, fills it and shows its dialog over the map.
 */
using Wemble.Gifts;

namespace Wemble.Stage;

static class PiggyBankActs
{
    [SwitchOn]
    static void SwitchPiggyBankOn(Run run) => PiggyBankPrefs.IsActive = true;

    /// <summary>The piggy bank with <c>--coins N</c> in it.</summary>
    [Act("piggy-bank", Samples = ["--coins 0", "--coins 9000", "--coins 15000"])]
    static void Show(Run run, Options options)
    {
        SwitchPiggyBankOn(run);
        // Set before the map opens, so the map starts with this amount: 9000 without
        // <c>--coins</c>.
        run.Get<PiggyBankLogic>().SetCoin(options.Int("coins", 9000));
        Acts.OpenMap(run);
        MainContainer.PopupManager.ShowDialog<PiggyBankPopup>(PiggyBankPopup.Path);
    }
}
