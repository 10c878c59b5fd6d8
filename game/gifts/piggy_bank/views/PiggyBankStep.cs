using System.Numerics;
using Wemble.Level;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Gifts;

/// <summary>The win step that shows coins dropping into the piggy bank. They were already added when the level was won.</summary>
/// <param name="coinsBefore">The number of coins before the win.</param>
sealed class PiggyBankStep(int coinsBefore) : BaseWinStep
{
    const int ShownCoinCount = 15;

    /// <summary>Coins start up to this far to the left or right of the pot's slot, and fly in an arc of this height.</summary>
    const float MaxStartDistance = 230, ArcHeight = 110;
    const float CoinSize = 56, StartBelowSlot = 60;
    const double PauseSeconds = .4, SecondsToFirstCoin = .2, SecondsBetweenCoins = .08, FallSeconds = 1.5, CountSeconds = 1.5;

    Figure pot = null!;

    public override IEnumerator<Wait> Show()
    {
        int coinsNow = PiggyBankPrefs.CoinCount;
        int shownCoins = coinsBefore;
        View.ShowCard(LocalizationTerms.General.Popup.PiggyBank.IconTitle, waitsForTap: false, MakeCard);
        yield return Wait.Seconds(PauseSeconds);
        yield return Wait.Until(() => pot != null);  // until the card is built
        pot.Puppet.Play("catch", loop: true);
        PlindoAudio.Play(AudioLibrary.COINS);
        var slot = pot.Puppet.Follower("slot");  // moves with the slot of the pot

        // The counter starts shortly before the first coin reaches the pot.
        View.Object.Animate(coinsBefore, coinsNow, CountSeconds, coins => shownCoins = (int)Math.Round(coins))
            .With(Ease.Linear).After(FallSeconds);
        yield return Wait.Seconds(SecondsToFirstCoin);
        for (int i = 0; i < ShownCoinCount; i++)
        {
            DropCoin(slot, side: i % 2 == 0 ? 1 : -1);
            yield return Wait.Seconds(SecondsBetweenCoins);
        }
        yield return Wait.Seconds(FallSeconds);
        pot.Puppet.Skin = MoneyPot.SkinFor(coinsNow, PiggyBankLogic.SelectPiggyStepModel());
        MoneyPot.Wobble(pot);
        yield return Wait.Seconds(PauseSeconds * 2);

        Component MakeCard()
        {
            pot = MoneyPot.Make(280, coinsBefore);
            return Column(Theme.Inner, pot, Counter("coin", () => shownCoins));
        }
    }

    /// <summary>Lets one coin fly into the pot's slot.</summary>
    /// <param name="side">1 if it comes from the right, -1 if it comes from the left.</param>
    void DropCoin(SceneObject slot, int side)
    {
        var coin = new SceneObject("coin", View.Object);
        coin.Add(new Sprite(View.Run.Get<Pictures>().Of("fx-pot-coin")) { Pivot = new(.5f), Size = new(CoinSize) });
        float startDistance = MaxStartDistance * (.6f + .4f * View.Run.VisualRandom.NextSingle());
        var startOffset = new Vector3(side * startDistance, -StartBelowSlot, 0);
        coin.Animate(0, 1, FallSeconds, time =>
        {
            float share = (float)time;
            var slotPosition = View.Object.ToLocal(slot.WorldPosition);
            float height = ArcHeight * 4 * share * (1 - share);  // a parabola with its top in the middle of the flight
            coin.Position = slotPosition + startOffset * (1 - share) + Vector3.UnitY * height;

            // The coin grows to its full size in the first fifth of its flight. After two fifths it begins to shrink, down to 40 percent.
            float growingScale = share * 5, shrinkingScale = 1.4f - share;
            coin.Scale = Vector3.One * Math.Min(1, Math.Min(growingScale, shrinkingScale));
        }).With(Ease.InSine).OnEnd(coin.Destroy);
    }
}
