using Wemble.Level;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Gifts;

/// <summary>Once, before the first coins drop into the bank. Only a tap ends it.</summary>
sealed class PiggyBankTutorialStep : BaseWinStep
{
    public override bool CanShowThisStep() => !GameTutorialPref.IsWinPiggyBankShown;

    public override IEnumerator<Wait> Show()
    {
        GameTutorialPref.IsWinPiggyBankShown = true;
        View.ShowCard(LocalizationTerms.General.Popup.PiggyBank.IconTitle, waitsForTap: true, () => Column(Theme.Inner,
            MoneyPot.Make(200, PiggyBankPrefs.CoinCount),
            Caption(LocalizationTerms.Core.Popup.LevelWin.PiggyBank.WinPiggyBankTutorial)));
        yield return Wait.Until(() => IsSkipped);
    }

    public override void Skip() { }
}
