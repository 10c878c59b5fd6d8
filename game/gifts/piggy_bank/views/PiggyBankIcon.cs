using Wemble.Meta;
using Wemble.Ui;

namespace Wemble.Gifts;

/// <summary>The piggy bank's icon on the map. It shows the number of coins, and the countdown while it runs.</summary>
static class PiggyBankIcon
{
    /// <summary>From this number of coins on, the icon shows a fuller pot. It is the same for all sizes of the piggy bank.</summary>
    const int FullerPictureCoins = 7500;

    public static MapIcon Make(PiggyBankLogic bank)
    {
        (int Coins, bool IsPersian, string Text) lastAmount = (-1, false, "");

        return Parts.Part(name: "piggy-bank", new MapIcon(Picture, Open)
        {
            IsThere = () => PiggyBankPrefs.IsActive,
            UpperText = CoinText,
            LowerText = TimeLeftOrName,
        });

        static string Picture() => PiggyBankPrefs.CoinCount < FullerPictureCoins ? "map-pot" : "map-pot-ready";

        string CoinText()
        {
            if (PiggyBankPrefs.IsFull) return LocalizationTerms.General.Utils.Full;

            // PERF: the icon asks for its text again and again. A new text is only made when the number or the language has changed.
            int coins = PiggyBankPrefs.CoinCount;
            bool isPersian = TranslationUtil.IsPersian();
            bool hasChanged = coins != lastAmount.Coins || isPersian != lastAmount.IsPersian;
            if (hasChanged) lastAmount = (coins, isPersian, Kit.Digits(coins));
            return lastAmount.Text;
        }

        string TimeLeftOrName()
        {
            string timeLeft = UpdateTimeLeft(bank);
            return timeLeft.Length > 0 ? timeLeft : LocalizationTerms.General.Popup.PiggyBank.IconTitle;
        }
    }

    /// <summary>
    /// The text of the countdown. It is empty if no countdown runs. If the countdown has just ended, the piggy bank is emptied here.
    /// </summary>
    public static string UpdateTimeLeft(PiggyBankLogic bank)
    {
        if (bank.IsCounting && bank.TimeLeft <= TimeSpan.Zero) bank.CheckAndStartState();
        return bank.IsCounting ? TimeUtil.FormatWithAllHours(TimeUtil.AtLeastZero(bank.TimeLeft)) : "";
    }

    static void Open() => MainContainer.PopupManager.ShowDialog<PiggyBankPopup>(PiggyBankPopup.Path);
}
