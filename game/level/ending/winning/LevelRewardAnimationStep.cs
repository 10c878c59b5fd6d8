using Wemble.Foundation;
using Wemble.Host;
using Wemble.Inventory;
using Wemble.Ui;

namespace Wemble.Level;

/// <summary>The star and the coins fly to their counters. The stock itself changes when the dialog closes.</summary>
sealed class LevelRewardAnimationStep : BaseWinStep
{
    const double StarSeconds = 1, CoinSeconds = .6, CoinsLeaveWithin = .4;
    const int MostCoins = 12;
    const float SizeAtCounter = 74;

    bool isSkipped;

    public override IEnumerator<Wait> Show()
    {
        int coins = View.Reward.Left(RewardType.Coin), stars = View.Reward.Left(RewardType.Star);
        View.Begin(SendCoins(coins));
        if (stars > 0) SendStar(stars);
        double end = View.Clock.Time + StarSeconds;
        yield return Wait.Until(() => isSkipped || View.Clock.Time >= end);
        View.CoinsShown = MainContainer.MetaInventory.CurrentCoin + coins;
        View.StarsShown = MainContainer.MetaInventory.CurrentStar + stars;
        yield return Wait.Seconds(.35);
    }

    public override void Skip() => isSkipped = true;

    void SendStar(int stars)
    {
        PlindoAudio.Play(AudioLibrary.STAR);
        View.BigStar.Object.Active = false;
        Fly("star", View.BigStar, View.Stars, 290, StarSeconds, () => View.StarsShown += stars);
    }

    /// <summary>A handful for all of them: the number climbs with each that lands.</summary>
    IEnumerator<Wait> SendCoins(int coins)
    {
        PlindoAudio.Play(AudioLibrary.COINS);
        int flying = Math.Min(coins, MostCoins);
        for (int i = 0; i < flying && !isSkipped; i++)
        {
            int share = coins * (i + 1) / flying - coins * i / flying;
            Fly("coin", View.Coin, View.Coins, 108, CoinSeconds, () => View.CoinsShown += share);
            yield return Wait.Seconds(CoinsLeaveWithin / flying);
        }
    }

    void Fly(string picture, Component from, Counter to, float size, double seconds, Action arrived)
    {
        var goal = to.Icon.Object.WorldPosition;
        Flight.Fly(View.Object, View.Run.Get<Pictures>().Of(picture), from.Object.WorldPosition, goal, size, SizeAtCounter, seconds).OnEnd(() =>
        {
            if (isSkipped) return;
            arrived();
            to.Bump();
        });
    }
}
