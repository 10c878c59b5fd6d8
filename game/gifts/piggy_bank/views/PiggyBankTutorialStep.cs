using Wemble.Level;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Gifts;

/// <summary>
/// The win step that explains the piggy bank. It is shown once, before the first coins drop into the piggy bank, and stays until the player
/// taps.
/// </summary>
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

    /// <summary>Does nothing, so the back key doesn't end this step. Only a tap sets <see cref="BaseWinStep.IsSkipped"/>.</summary>
    public override void Skip() { }
}
