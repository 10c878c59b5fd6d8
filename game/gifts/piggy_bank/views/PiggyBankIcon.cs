using Wemble.Meta;
using Wemble.Ui;

namespace Wemble.Gifts;

static class PiggyBankIcon
{
    // Whatever the size of the bank.
    const int ReadyFrom = 7500;

    public static MapIcon Make(PiggyBankLogic bank)
    {
        (int Coins, bool IsPersian, string Words) shown = (-1, false, "");
        return Parts.Part("piggy-bank", new MapIcon(() => PiggyBankPrefs.CoinCount < ReadyFrom ? "map-pot" : "map-pot-ready", Open)
        {
            IsThere = () => PiggyBankPrefs.IsActive,
            Timer = () => PiggyBankPrefs.IsFull ? LocalizationTerms.General.Utils.Full : Amount(PiggyBankPrefs.CoinCount, TranslationUtil.IsPersian()),
            Title = () => TimeLeft(bank) is { Length: > 0 } left ? left : LocalizationTerms.General.Popup.PiggyBank.IconTitle,
        });

        // PERF: asked again and again on a map at rest.
        string Amount(int coins, bool isPersian)
        {
            if ((coins, isPersian) != (shown.Coins, shown.IsPersian)) shown = (coins, isPersian, Kit.Digits(coins));
            return shown.Words;
        }
    }

    /// <summary>Empty while no countdown runs. One that has run out is dealt with here.</summary>
    public static string TimeLeft(PiggyBankLogic bank)
    {
        if (bank.IsCounting && bank.TimeLeft <= TimeSpan.Zero) bank.CheckAndStartState();
        return bank.IsCounting ? TimeUtil.FormatWithAllHours(TimeUtil.AtLeastZero(bank.TimeLeft)) : "";
    }

    static void Open() => MainContainer.PopupManager.ShowDialog<PiggyBankPopup>(PiggyBankPopup.Path);
}
