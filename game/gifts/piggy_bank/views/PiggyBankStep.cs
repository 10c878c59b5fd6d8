using System.Numerics;
using Wemble.Level;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Gifts;

/// <summary>Shows this win's share dropping into the bank; it was saved with the win.</summary>
sealed class PiggyBankStep(int before) : BaseWinStep
{
    const int Coins = 15;
    const float CoinSize = 56, Spread = 230, Above = 60, Arc = 110;
    const double LookSeconds = .4, BetweenCoins = .08, FallSeconds = .6;

    Figure pot = null!;

    public override IEnumerator<Wait> Show()
    {
        int shown = before, now = PiggyBankPrefs.CoinCount;
        View.ShowCard(LocalizationTerms.General.Popup.PiggyBank.IconTitle, waitsForTap: false, () => Column(Theme.Inner,
            pot = MoneyPot.Make(280, before),
            Counter("coin", () => shown)));
        yield return Wait.Seconds(LookSeconds);
        yield return Wait.Until(() => pot != null);
        pot.Puppet.Play("catch", loop: true);
        PlindoAudio.Play(AudioLibrary.COINS);
        var slot = pot.Puppet.Follower("slot");
        View.Object.Value(before, now, Coins * BetweenCoins, coins => shown = (int)Math.Round(coins)).With(Ease.Linear).After(FallSeconds);
        for (int i = 0; i < Coins; i++)
        {
            Drop(slot, side: i % 2 == 0 ? 1 : -1);
            yield return Wait.Seconds(BetweenCoins);
        }
        yield return Wait.Seconds(FallSeconds);
        pot.Puppet.Skin = MoneyPot.SkinFor(now, PiggyBankLogic.SelectPiggyStepModel());
        MoneyPot.Wobble(pot);
        yield return Wait.Seconds(LookSeconds * 2);
    }

    void Drop(SceneObject slot, int side)
    {
        var coin = new SceneObject("coin", View.Object);
        coin.Add(new Sprite(View.Run.Get<Pictures>().Of("fx-pot-coin")) { Pivot = new(.5f), Size = new(CoinSize) });
        var from = new Vector3(side * Spread * (.6f + .4f * View.Run.VisualRandom.NextSingle()), -Above, 0);
        coin.Value(0, 1, FallSeconds, time =>
        {
            float share = (float)time;
            coin.Position = View.Object.ToLocal(slot.WorldPosition) + from * (1 - share) + Vector3.UnitY * Arc * 4 * share * (1 - share);
            coin.Scale = Vector3.One * Math.Min(1, Math.Min(share * 5, 1.4f - share));
        }).With(Ease.InSine).OnEnd(coin.Destroy);
    }
}
