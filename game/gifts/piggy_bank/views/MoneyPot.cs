namespace Wemble.Gifts;

/// <summary>The piggy bank's picture: a clay pot.</summary>
static class MoneyPot
{
    public static Figure Make(float height, int coins)
    {
        var pot = Parts.Figure("money-pot", height, "idle");
        pot.Puppet.Skin = SkinFor(coins, PiggyBankLogic.SelectPiggyStepModel());
        return pot;
    }

    public static string SkinFor(int coins, PiggyBankConfigModel step)
    {
        if (coins == 0) return "empty";
        if (coins >= step.FullCoin) return "full";
        return coins < step.MidCoin ? "some" : "ready";
    }

    public static void Wobble(Figure pot)
    {
        pot.Puppet.Play("tap", loop: false);
        pot.Puppet.Queue("idle");
    }
}
