using Wemble.Foundation;
using Wemble.Host;
using Wemble.Inventory;
using Wemble.Ui;

namespace Wemble.Level;

/// <summary>The star and the coins fly to their counters. The stock itself changes when the dialog closes.</summary>
sealed class LevelRewardAnimationStep : BaseWinStep
{
    const double Seconds = 1, LookSeconds = .35;

    bool isSkipped;

    public override IEnumerator<Wait> Show()
    {
        int coins = View.Won(RewardType.Coin), stars = View.Won(RewardType.Star);
        Send(coins, stars);
        double end = View.Clock.Time + Seconds;
        yield return Wait.Until(() => isSkipped || View.Clock.Time >= end);
        isSkipped = true;
        View.CoinsShown = MainContainer.MetaInventory.CurrentCoin + coins;
        View.StarsShown = MainContainer.MetaInventory.CurrentStar + stars;
        yield return Wait.Seconds(LookSeconds);
    }

    public override void Skip() => isSkipped = true;

    void Send(int coins, int stars)
    {
        var pictures = View.Run.Get<Pictures>();
        PlindoAudio.Play(AudioLibrary.COINS);
        View.Begin(new Flight(View.Object, pictures.Of("coin"), WinPopup.CoinSize).Many(View.Coin.Object.WorldPosition, View.CoinCounter, Seconds, coins, share =>
        {
            if (!isSkipped) View.CoinsShown += share;
        }));
        if (stars <= 0) return;
        PlindoAudio.Play(AudioLibrary.STAR);
        View.Star.Object.Active = false;
        new Flight(View.Object, pictures.Of("star"), WinPopup.StarSize).One(View.Star.Object.WorldPosition, View.StarCounter, Seconds, turns: 2);
    }
}
