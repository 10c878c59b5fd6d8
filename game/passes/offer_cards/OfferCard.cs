using Wemble.Inventory;
using Wemble.Shop;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Passes;

/// <summary>One card of a chain: what it holds, its price, and the lock that swings on its edge until its turn comes.</summary>
/// <param name="state">It follows this by itself.</param>
sealed class OfferCard(string back, string picture, IReadOnlyList<RewardItem> rewards, Func<CellState> state, Action take) : View
{
    public const float Width = 280, Height = 520, Gap = 20;

    const float FootWidth = 212, FootHeight = 74, ShakeDegrees = 7;
    const double ShakeEvery = 5, ShakeSeconds = 2, LockFadeSeconds = 1;

    CellState shown;
    LayersBox foot = null!;
    Component? hanging, badge;

    public string Sku { get; init; } = "";

    /// <summary>In toman; 0: free.</summary>
    public int Price { get; init; }

    /// <summary>On the badge; empty: none.</summary>
    public string Discount { get; init; } = "";

    /// <summary>In place of its price while it is locked.</summary>
    public string? LockedWords { get; init; }

    protected override Component Build()
    {
        shown = state();
        return Layers(
            Icon(back),
            picture == "" ? null : Layers(Icon(picture, 190)).Size(200, 180).At(.5f, 0, 0, 56),
            Rewards().At(.5f, .5f, 0, 58),
            foot = Layers(Foot()).Size(FootWidth, FootHeight).At(.5f, 1, 0, -40),
            badge = Discount == "" || shown == CellState.Taken ? null : Badge().At(0, 0, -16, 4),
            hanging = shown == CellState.Locked ? Lock().At(1, 0, 24, 150) : null);
    }

    Component Rewards()
    {
        var coins = rewards.LastOrDefault(reward => reward is { Type: RewardType.Coin, Value: > 0 });
        var things = rewards.Where(reward => reward.Type != RewardType.Coin).ToList();
        if (things.Count == 0 && coins != null) return Column(4, Icon("coin", 96), Text(Digits(coins.Value)).Sized(46).OneLine());
        float room = Math.Min(112, 228f / Math.Max(1, things.Count));
        return Column(2,
            coins == null ? null : Row(10, Icon("coin", 52), Text(Digits(coins.Value)).Sized(44).OneLine()).High(54),
            Row(0, Each(things, thing => Column(0, InventoryReward.Picture(thing, 66).Size(66, 66), Text(PassCell.Amount(thing)).Sized(28).OneLine().High(32)).Wide(room))));
    }

    Component Foot()
    {
        if (shown == CellState.Taken)
            return Row(8, Icon("icon-check", 52), Caption(LocalizationTerms.Meta.Popup.ProgressiveOffer.Car.ReceivedText).Sized(32).OneLine()).Named("taken");
        var look = shown == CellState.Claimable ? ButtonLook.Primary : ButtonLook.Resting;
        var button = shown == CellState.Locked && LockedWords != null ? Button(LockedWords, Tapped, look)
            : Price == 0 ? Button(LocalizationTerms.General.Utils.Free, Tapped, look) : Prices.Button(Sku, Price, Tapped, look);
        return button.Pad(14, 0).Size(FootWidth, FootHeight).Named(Object.Name);
    }

    void Tapped()
    {
        if (state() == CellState.Claimable) take();
        else if (hanging != null) Shake(3 * ShakeDegrees, .6);
    }

    Component Badge() => Layers(Icon("offer-discount", 112),
        Layers(Text(PersianUtil.ToLocalizeNumbers(Discount)).Sized(Discount.Contains('\n') ? 26 : 36).Coloured(Theme.CreamWhite, Look.Hard.Outline)).Size(84, 76).At(.5f, .5f, 0, -3));

    Component Lock()
    {
        // The part's middle is the ring, so that the lock swings from it.
        var swinging = Layers(Icon("lock", 62).At(.5f, .5f, 0, 44)).Size(48, 48).Named("lock");
        return Layers(Icon("offer-lock-ring", 48), swinging);
    }

    protected override void Started() => Begin(ShakeNowAndThen());

    IEnumerator<Wait> ShakeNowAndThen()
    {
        yield return Wait.Seconds(ShakeSeconds);
        while (hanging != null)
        {
            Shake(ShakeDegrees, ShakeSeconds);
            yield return Wait.Seconds(ShakeEvery);
        }
    }

    void Shake(float degrees, double seconds)
    {
        var swinging = hanging!.Object.Children[^1];
        swinging.StopMotion();
        swinging.Value(0, 1, seconds, share => swinging.Angle = degrees * (float)(Math.Sin(share * 3 * Math.Tau) * (1 - share))).With(Ease.Linear);
    }

    protected override void Frame()
    {
        if (foot == null || state() == shown) return;
        shown = state();
        foot.Refill(() => [Foot()]);
        foot.Object.Punch(new(.12f, .12f, 0), .4, swings: 2);
        if (shown == CellState.Taken) badge?.Object.ScaleTo(0, .3).With(Ease.InBack);
        if (shown != CellState.Locked && hanging != null) FadeLock(hanging.Object);
    }

    void FadeLock(SceneObject going)
    {
        Shake(4 * ShakeDegrees, LockFadeSeconds);
        hanging = null;
        var fade = going.Add(new Block());
        going.Value(1, 0, LockFadeSeconds, alpha => fade.Alpha = (float)alpha).After(LockFadeSeconds).OnEnd(going.Destroy);
    }
}
