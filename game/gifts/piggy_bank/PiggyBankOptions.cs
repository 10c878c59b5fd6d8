using System.ComponentModel;
using Wemble.Foundation;

namespace Wemble.Gifts;

sealed class PiggyBankOptions(PiggyBankLogic bank)
{
    const string Group = "Piggy bank";

    [Category(Group)] public int Coins { get => PiggyBankPrefs.CoinCount; set => bank.SetCoin(value); }

    [Category(Group)] public void Check() => bank.CheckAndStartState();
    [Category(Group)] public void Empty() => bank.ResetPiggyBank();
}
