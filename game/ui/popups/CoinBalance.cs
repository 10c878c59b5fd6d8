using static Wemble.Host.Parts;

namespace Wemble.Ui;

/// <summary>
/// The player's coins, in front of the dialogs while one of them asks for some. What is paid is counted down, also when the dialog
/// has gone with the payment.
/// </summary>
sealed class CoinBalance(PopupManager popups) : View
{
    const float Beyond = 160;
    const double SlideSeconds = .25, StaySeconds = .7;

    ClimbingNumber coins = null!;
    bool isShown, hasPlus;
    double staysUntil;

    public static CoinBalance Over(PopupManager popups, Canvas dialogs) =>
        Canvas.InFrontOf(dialogs.Camera, dialogs.Layer + 1).Open(new CoinBalance(popups));

    IDialogScene? Scene => popups.Object.FindAbove<IDialogScene>();

    static int Coins => MainContainer.MetaInventory.CurrentCoin;

    protected override void Created()
    {
        coins = Object.Add(new ClimbingNumber(() => Coins));
        this.Seat().Offset = new(0, -Beyond);
    }

    protected override Component Build()
    {
        float? fromLeft = Scene?.CoinBalanceFromLeft;
        int side = fromLeft != null && Run.Get<Reading>().RightToLeft ? 1 : 0;
        float inward = fromLeft ?? Theme.Margin + 10;
        hasPlus = popups.Top?.GetMoreCoins != null;
        return Layers(Kit.Counter("coin", () => coins.Now, hasPlus ? () => popups.Top?.GetMoreCoins?.Invoke() : null).At(side, 0, side == 0 ? inward : -inward, Theme.Margin)).Fill();
    }

    protected override void LateFrame()
    {
        bool isAsked = popups.Top is { ShowsCoinBalance: true };
        if (isAsked || isShown && coins.Now != Coins) staysUntil = Clock.Time + StaySeconds;
        Show(Clock.Time < staysUntil && Scene is not { IsCoinCounterVisible: true });
        if (isShown && hasPlus != (popups.Top?.GetMoreCoins != null)) Rebuild();
    }

    void Show(bool shown)
    {
        if (shown == isShown) return;
        isShown = shown;
        if (shown) Rebuild();
        Object.StopMotion();
        this.Slide(new(0, shown ? 0 : -Beyond), SlideSeconds).With(shown ? Ease.OutBack : Ease.InQuad);
    }
}
