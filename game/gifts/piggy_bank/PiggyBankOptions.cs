using System.ComponentModel;

namespace Wemble.Gifts;

[Category("Piggy Bank")]
sealed class PiggyBankOptions(PiggyBankLogic bank)
{
    static PiggyBankConfigModel Step => PiggyBankLogic.SelectPiggyStepModel();

    [Option("An empty bank stands on the map, whatever the level.")]
    public void Force_Active() => bank.Active();

    [Option("Drops 50 to 599 coins into it.")]
    public void Add_PiggyBank_Coin() => Change(() => bank.SetCoin(PiggyBankPrefs.CoinCount + Run.Current.VisualRandom.Next(50, 600)));

    [Option("Fills it to the mark from which it can be bought.")]
    public void Set_Mid_Coin() => Change(() => bank.SetCoin(Step.MidCoin));

    [Option("Fills it to the brim.")]
    public void Set_Full() => Change(() => bank.SetCoin(Step.FullCoin));

    [Option("Counts one more purchase: the next larger bank.")]
    public void Set_IncreaseRound() => Change(() => PiggyBankPrefs.BuyCount++);

    [Option("Forgets its purchases: the smallest bank.")]
    public void Reset_Round() => Change(() => PiggyBankPrefs.BuyCount = 0);

    [Option("Empties it, as its countdown does.", ClosesPanel = true)]
    public void Reset() => bank.ResetPiggyBank();

    void Change(Action change)
    {
        // If a new piggy bank is due, it must start first. It would be emptied otherwise after the change.
        bank.CheckAndStartState();
        change();
        bank.CheckAndStartState();
    }
}
