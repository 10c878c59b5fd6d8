namespace Wemble.Gifts;

/// <summary>The clay pot that shows the bank.</summary>
static class MoneyPot
{
    public static Figure Make(float height, int coins)
    {
        var pot = Parts.Figure("money-pot", height, "idle");
        pot.Puppet.Skin = SkinFor(coins, PiggyBankLogic.SelectPiggyStepModel());
        return pot;
    }

    public static string SkinFor(int coins, PiggyBankConfigModel step) =>
        coins == 0 ? "empty" : coins >= step.FullCoin ? "full" : coins < step.MidCoin ? "some" : "ready";

    public static void Wobble(Figure pot)
    {
        pot.Puppet.Play("tap", loop: false);
        pot.Puppet.Queue("idle");
    }
}
