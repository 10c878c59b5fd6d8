using Wemble.Shop;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Events;

/// <summary>The machine, what its golden ball holds, and the button of the next try.</summary>
public sealed class LuckyClawPopup : BasePopup
{
    public const string Path = "popups/lucky-claw";
    const float PanelWidth = 620, InnerWidth = 520;
    const double PrizeAfter = 4;

    readonly LuckyClawAdvController films = new();
    Figure machine = null!, uncle = null!;
    Box stage = null!;
    Component buttons = null!, corner = null!;
    Action press = () => { };
    ClawTry? running;

    LuckyClawLogic Claw => Run.Get<LuckyClawLogic>();

    protected override bool HidesUnderOtherDialogs => true;

    protected override Component Build() => Layers(
        Row(0,
            Layers((uncle = Figure("uncle-pinwheel", 620, "idle")).At(.5f, 1, 0, -20)).Size(320, 640).Down(),
            Layers(Rays(1700, alpha: .5f).At(.5f, .5f), machine = Figure("claw-machine", 1020, "0"),
                // It doesn't change sides with the language.
                Layers().Size(140, 140).Tap(() => press()).Named("red button").At(.5f, .5f, Run.Get<Reading>().RightToLeft ? -162 : 162, 354)),
            // Below the corner's buttons, also when it is at its tallest.
            Layers(Panel(Look.Normal, LocalizationTerms.Meta.Popup.LuckyClaw.Shop, null, stage = Layers()).Wide(PanelWidth)).Pad(0, 144, 0, 0)),
        corner = Layers(InfoButton(ShowInfo).At(0, 0, Theme.Margin, Theme.Margin), CloseButton(CloseSelf).At(1, 0, -Theme.Margin, Theme.Margin)).Fill())
        .Size(Theme.ScreenWidth, Theme.ScreenHeight);

    protected override void Started() => UpdateUiState();

    /// <summary>Only between tries: during one the stored stage is the next one already.</summary>
    void UpdateUiState()
    {
        running = null;
        corner.Object.Active = true;
        stage.Refill(() => [Column(Theme.Inner,
            Heading(LocalizationTerms.Meta.Popup.LuckyClaw.InGoldenBall),
            GoldenPrizes(),
            Row(60, Each([LuckyClawBallColor.Gold, LuckyClawBallColor.Pink, LuckyClawBallColor.Blue], BallCounter)),
            Layers(buttons = NextTry()).AtLeast(0, 140))]);
    }

    Component GoldenPrizes()
    {
        var prizes = Claw.Stage.rewards.First(ball => ball.isSpecial).reward;
        float size = Math.Min(120, (InnerWidth - 40) / InventoryReward.WidthShare / Math.Max(1, prizes.Count));
        return Row(0, Each(prizes, prize => InventoryReward.Make(prize with { TaskModel = Run.Get<Story>().TaskOf(prize) }, size))).Inset().Pad(16, 16).Size(InnerWidth, 230);
    }

    Component BallCounter(LuckyClawBallColor colour) => Column(4,
        Icon($"claw-ball-{colour}".ToLowerInvariant(), 104), Text(Times(Claw.Stage.rewards.Count(ball => ball.color == colour))).Sized(40).OneLine());

    /// <summary>The machine's own red button does the same.</summary>
    Component NextTry()
    {
        (press, var button) = LuckyClawPref.State switch
        {
            LuckyClawStateType.Purchase => ((Action)Buy, (Component)Prices.Button(Claw.Config!.rewardShopModel.MarketSku, Claw.Config.rewardShopModel.price, Buy).Size(460, 132)),
            LuckyClawStateType.Advertise => (Watch, FilmButton()),
            _ => (TryFree, Button(LocalizationTerms.General.Utils.Free, TryFree).Size(460, 132).Named("go on")),
        };
        return button;
    }

    Component FilmButton()
    {
        var button = Button(Row(12, Icon("badge-video", 76), Text(LocalizationTerms.Meta.Popup.LuckyClaw.Again).OneLine()), Watch, ButtonLook.Secondary).Size(500, 132).Named("watch");
        button.Usable = films.CanShowAd();
        films.ReportReady();
        return Column(8, button.Usable ? null : Caption(LocalizationTerms.Meta.Popup.LuckyClaw.NoMoreFilms).Sized(30).Wide(InnerWidth), button);
    }

    void Watch()
    {
        var claw = Claw;
        if (running == null && films.CanShowAd()) films.Watch(() => claw.Try(LuckyClawStateType.Advertise));
    }

    void TryFree()
    {
        if (running == null && Claw.Unshown.Count == 0) Claw.Try(LuckyClawStateType.Free);
    }

    /// <summary>The try is drawn when the order is settled.</summary>
    void Buy()
    {
        if (running != null) return;
        var purchase = Claw.PaidTry();
        Checkout.Buy(purchase, bought: _ => { }, failed: _ =>
        {
            EventSaleReports.Failed(purchase);
            PurchaseFeedback.ShowFailure(LocalizationTerms.General.Purchase.InfoInvalid);
        });
    }

    /// <summary>However a try was paid, it is shown from here, once nothing covers the machine.</summary>
    protected override void Frame()
    {
        if (running != null || IsClosing || MainContainer.PopupManager.Top != this || !Claw.Unshown.TryDequeue(out var drawn)) return;
        // A late one may have been given in the shop.
        if (!drawn.Prize.IsPaid || drawn.Ball.reward.Count == 0) Begin(Drop(running = drawn));
    }

    IEnumerator<Wait> Drop(ClawTry drawn)
    {
        buttons.Object.Active = corner.Object.Active = false;
        machine.Puppet.Skin = $"{(int)drawn.Ball.color}";
        machine.Puppet.Play("1", loop: false);
        uncle.Puppet.Play("work");
        yield return Wait.Seconds(PrizeAfter / 2);
        uncle.Puppet.Play("happy");
        yield return Wait.Seconds(PrizeAfter / 2);
        machine.Puppet.Play("0");
        uncle.Puppet.Play("idle");
        if (drawn.Prize.IsPaid) UpdateUiState();  // the ball was empty
        else GiftUnpackerPopup.Show(drawn.Prize, UpdateUiState, drawn.Skin);
    }

    static void ShowInfo() => MainContainer.PopupManager.ShowDialog<LuckyClawInfoPopup>(LuckyClawInfoPopup.Path);

    public override void CloseSelf()
    {
        if (running == null) base.CloseSelf();
    }

    /// <summary>Another screen may have swept it away.</summary>
    protected override void Destroyed() => running?.Prize.CreditAll();
}
