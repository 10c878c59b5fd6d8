using System.ComponentModel;

namespace Wemble.Gifts;

[Category("Piggy Bank")]
sealed class PiggyBankOptions(PiggyBankLogic bank)
{
    static PiggyBankConfigModel Step => PiggyBankLogic.SelectPiggyStepModel();

    [Option("Starts an empty piggy bank on the map, whatever the level.")]
    public void Force_Active() => bank.Active();

    [Option("Adds 50 to 599 coins to the piggy bank.")]
    public void Add_PiggyBank_Coin() => Change(() => bank.SetCoin(PiggyBankPrefs.CoinCount + Run.Current.VisualRandom.Next(50, 600)));

    [Option("Fills the piggy bank to the amount from which it can be bought.")]
    public void Set_Mid_Coin() => Change(() => bank.SetCoin(Step.MidCoin));

    [Option("Fills the piggy bank completely.")]
    public void Set_Full() => Change(() => bank.SetCoin(Step.FullCoin));

    [Option("Counts one more purchase, so the player gets the next larger piggy bank.")]
    public void Set_IncreaseRound() => Change(() => PiggyBankPrefs.BuyCount++);

    [Option("Forgets the purchases, so the player gets the smallest piggy bank.")]
    public void Reset_Round() => Change(() => PiggyBankPrefs.BuyCount = 0);

    [Option("Empties the piggy bank, as at the end of its countdown.", ClosesPanel = true)]
    public void Reset() => bank.ResetPiggyBank();

    void Change(Action change)
    {
        // If a new piggy bank is due, start it before the change. It would start afterwards otherwise, and be empty.
        bank.CheckAndStartState();
        change();
        bank.CheckAndStartState();
    }
}
