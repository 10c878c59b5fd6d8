using static Wemble.Host.Parts;

namespace Wemble.Ui;

/// <summary>
/// Shows the player's coins in front of the dialogs while the top dialog sells something. After a purchase it stays until it has counted
/// down the price, even if the dialog has closed.
/// </summary>
sealed class CoinBalance(PopupManager popups) : View
{
    const float HiddenOffset = 160;
    const double SlideSeconds = .25, StaySeconds = .7;

    ClimbingNumber shownCoins = null!;
    bool isShown, hasPlus;
    double visibleUntil;

    public static CoinBalance Over(PopupManager popups, Canvas dialogs) =>
        Canvas.InFrontOf(dialogs.Camera, dialogs.Layer + 1).Open(new CoinBalance(popups));

    IDialogScene? Scene => popups.Object.FindAbove<IDialogScene>();

    static int Coins => MainContainer.MetaInventory.CurrentCoin;

    protected override void Created()
    {
        shownCoins = Object.Add(new ClimbingNumber(() => Coins));
        this.Layout().Offset = new(0, -HiddenOffset);
    }

    protected override Component Build()
    {
        // Offsets count from where reading begins. If the scene gives a distance from the left, use the other side in Persian.
        float? fromLeft = Scene?.CoinBalanceFromLeft;
        int side = fromLeft != null && Run.Get<Reading>().RightToLeft ? 1 : 0;
        float distance = fromLeft ?? Theme.Margin + 10;
        hasPlus = popups.Top?.GetMoreCoins != null;
        return Layers(Kit.Counter("coin", () => shownCoins.ShownValue, hasPlus ? () => popups.Top?.GetMoreCoins?.Invoke() : null)
            .At(side, 0, side == 0 ? distance : -distance, Theme.Margin)).Fill();
    }

    protected override void LateFrame()
    {
        bool isNeeded = popups.Top is { ShowsCoinBalance: true };
        bool isCounting = isShown && shownCoins.ShownValue != Coins;
        if (isNeeded || isCounting) visibleUntil = Clock.Time + StaySeconds;
        SetShown(Clock.Time < visibleUntil && Scene is not { IsCoinCounterVisible: true });
        if (isShown && hasPlus != (popups.Top?.GetMoreCoins != null)) Rebuild();
    }

    void SetShown(bool shown)
    {
        if (shown == isShown) return;
        isShown = shown;
        if (shown) Rebuild();
        Object.StopMotion();
        this.Slide(new(0, shown ? 0 : -HiddenOffset), SlideSeconds).With(shown ? Ease.OutBack : Ease.InQuad);
    }
}
