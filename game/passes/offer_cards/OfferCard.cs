using Wemble.Inventory;
using Wemble.Shop;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Passes;

/// <summary>
/// One card of an offer whose cards must be taken in their order: its rewards, its price, and a swinging lock until the card before it is
/// taken. The card redraws itself when its state changes.
/// </summary>
/// <param name="picture">A picture above the rewards. Empty if there is none.</param>
/// <param name="take">Called when the player taps the card while it can be taken.</param>
sealed class OfferCard(string cardPicture, string picture, IReadOnlyList<RewardItem> rewards, Func<CellState> getState, Action take) : View
{
    public const float Width = 280, Height = 520, Gap = 20;

    const float FooterWidth = 212, FooterHeight = 74, ShakeDegrees = 7;
    const double SecondsBeforeFirstShake = 2, SecondsBetweenShakes = 5, ShakeSeconds = 2, LockFadeSeconds = 1;

    CellState shownState;
    LayersBox footer = null!;

    /// <summary>Null once the card is open.</summary>
    Component? hangingLock;

    public string Sku { get; init; } = "";

    /// <summary>In toman. 0 if the card is free.</summary>
    public int Price { get; init; }

    /// <summary>The text of the discount badge. Empty if the card has no badge.</summary>
    public string Discount { get; init; } = "";

    /// <summary>Writes the amount of a reward. The amount of coins is always a plain number.</summary>
    public Func<RewardItem, string> FormatAmount { get; init; } = PassCell.Amount;

    /// <summary>Shown in place of the price while the card is locked. Null: the price is shown.</summary>
    public string? LockedText { get; init; }

    protected override Component Build()
    {
        shownState = getState();
        return Layers(
            Icon(cardPicture),
            picture == "" ? null : Layers(Icon(picture, 190)).Size(200, 180).At(.5f, 0, 0, 56),
            Rewards().At(.5f, .5f, 0, 58),
            footer = Layers(FooterContent()).Size(FooterWidth, FooterHeight).At(.5f, 1, 0, -40),
            Discount == "" ? null : DiscountBadge().At(0, 0, -16, 4),
            hangingLock = shownState == CellState.Locked ? Lock().At(1, 0, 24, 150) : null);
    }

    Component Rewards()
    {
        var coins = rewards.LastOrDefault(reward => reward is { Type: RewardType.Coin, Value: > 0 });
        var others = rewards.Where(reward => reward.Type != RewardType.Coin).ToList();

        // If the card contains only coins, they are shown large.
        if (others.Count == 0 && coins != null) return Column(4, Icon("coin", 96), Text(Digits(coins.Value)).Sized(46).OneLine());

        float widthOfEach = Math.Min(112, 228f / Math.Max(1, others.Count));
        return Column(2,
            coins == null ? null : Row(10, Icon("coin", 52), Text(Digits(coins.Value)).Sized(44).OneLine()).High(54),
            Row(0, Each(others, reward => Column(0,
                    InventoryReward.Picture(reward, 66).Size(66, 66),
                    Text(FormatAmount(reward)).Sized(28).OneLine().High(32))
                .Wide(widthOfEach))));
    }

    /// <summary>The button with the price, or a check mark once the card is taken.</summary>
    Component FooterContent()
    {
        if (shownState == CellState.Taken)
        {
            string taken = LocalizationTerms.Meta.Popup.ProgressiveOffer.Car.ReceivedText;
            return Row(8, Icon("icon-check", 52), Caption(taken).Sized(32).OneLine()).Named("taken");
        }
        return MakeButton().Pad(14, 0).Size(FooterWidth, FooterHeight).Named(Object.Name);
    }

    Button MakeButton()
    {
        var look = shownState == CellState.Claimable ? ButtonLook.Primary : ButtonLook.Resting;
        if (shownState == CellState.Locked && LockedText != null) return Button(LockedText, OnTapped, look);
        if (Price == 0) return Button(LocalizationTerms.General.Utils.Free, OnTapped, look);
        return Prices.Button(Sku, Price, OnTapped, look);
    }

    void OnTapped()
    {
        if (getState() == CellState.Claimable) take();
        else if (hangingLock != null) ShakeLock(3 * ShakeDegrees, .6);
    }

    Component DiscountBadge()
    {
        int textSize = Discount.Contains('\n') ? 26 : 36;
        return Layers(
            Icon("offer-discount", 112),
            Layers(Text(PersianUtil.ToLocalizeNumbers(Discount)).Sized(textSize).Coloured(Theme.CreamWhite, Look.Hard.Outline))
                .Size(84, 76).At(.5f, .5f, 0, -3));
    }

    Component Lock()
    {
        // The lock hangs below the centre of this part, so that it swings around the ring when the part is rotated.
        var swinging = Layers(Icon("lock", 62).At(.5f, .5f, 0, 44)).Size(48, 48).Named("lock");
        return Layers(Icon("offer-lock-ring", 48), swinging);
    }

    protected override void Started() => Begin(ShakeLockNowAndThen());

    /// <summary>Shakes the lock every few seconds, until the card opens and the lock is removed.</summary>
    IEnumerator<Wait> ShakeLockNowAndThen()
    {
        yield return Wait.Seconds(SecondsBeforeFirstShake);
        while (hangingLock != null)
        {
            ShakeLock(ShakeDegrees, ShakeSeconds, Ease.InQuint);
            yield return Wait.Seconds(SecondsBetweenShakes);
        }
    }

    /// <summary>Swings the lock twice, the second time less far.</summary>
    void ShakeLock(float degrees, double seconds, Ease ease = Ease.Linear)
    {
        var swinging = hangingLock!.Object.Children[^1];  // the ring, which is the first child, doesn't move
        swinging.StopMotion();
        swinging.Animate(0, 1, seconds, progress =>
        {
            double swing = Math.Sin(progress * 2 * Math.Tau) * (1 - progress);
            swinging.Angle = degrees * (float)swing;
        }).With(ease);
    }

    protected override void Frame()
    {
        if (footer == null) return;  // not built yet
        if (getState() == shownState) return;
        shownState = getState();
        footer.Refill(() => [FooterContent()]);
        footer.Object.Punch(new(.12f, .12f, 0), .4, swings: 2);
        if (shownState != CellState.Locked && hangingLock != null) RemoveLock(hangingLock.Object);
    }

    void RemoveLock(SceneObject lockObject)
    {
        ShakeLock(4 * ShakeDegrees, LockFadeSeconds);
        hangingLock = null;
        var fade = lockObject.Add(new Block());
        lockObject.Animate(1, 0, LockFadeSeconds, alpha => fade.Alpha = (float)alpha).After(LockFadeSeconds).OnEnd(lockObject.Destroy);
    }
}
