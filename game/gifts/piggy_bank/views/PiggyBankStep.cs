using Wemble.Host;
using Wemble.Level;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Gifts;

/// <summary>This win's share drops into the bank.</summary>
sealed class PiggyBankStep(PiggyBankLogic bank) : BaseWinStep
{
    const double LookSeconds = .4, FillSeconds = .9;

    public override bool CanShowThisStep() => bank.TakesCoins;

    public override IEnumerator<Wait> Show()
    {
        int shown = bank.CoinCount;
        bank.AddWin();
        View.TurnCard(LocalizationTerms.General.Popup.PiggyBank.IconTitle, waitsForTap: false, () => Column(Theme.Gap,
            Icon("piggy-bank", 280).Breathes(),
            Bar(WinPopup.TrayWidth, () => (float)shown / bank.MaxCapacity, () => Digits(shown), height: 64)));
        yield return Wait.Seconds(LookSeconds);
        PlindoAudio.Play(AudioLibrary.COINS);
        yield return Wait.For(View.Object.Value(shown, bank.CoinCount, FillSeconds, coins => shown = (int)Math.Round(coins)));
        yield return Wait.Seconds(LookSeconds);
    }
}
