using Wemble.Shop;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Events;

/// <summary>The claw's dialog: the machine, the rewards in its golden ball, and the button for the next try.</summary>
public sealed class LuckyClawPopup : BasePopup
{
    public const string Path = "popups/lucky-claw";
    const float PanelWidth = 620, InnerWidth = 520;

    // Animations of the machine.
    const string AtRest = "0", GrabbingBall = "1";

    /// <summary>How long the machine works before the ball comes out.</summary>
    const double MachineSeconds = 4;

    readonly LuckyClawAdvController videos = new();
    Figure machine = null!, uncle = null!;

    /// <summary>The content of the panel: the golden ball's rewards, the balls, and the button.</summary>
    Box panelContent = null!;
    Component tryButton = null!, cornerButtons = null!;

    /// <summary>Starts the next try. The button in the panel and the red button on the machine do the same.</summary>
    Action startNextTry = () => { };

    /// <summary>The try that is being shown now, or null.</summary>
    ClawTry? shownTry;

    LuckyClawLogic Claw => Run.Get<LuckyClawLogic>();

    protected override bool HidesUnderOtherDialogs => true;

    protected override Component Build() => Layers(
        Row(0,
            Layers((uncle = Figure("uncle-pinwheel", 620, "idle")).At(.5f, 1, 0, -20)).Size(320, 640).AtBottom(),
            Layers(Rays(1700, alpha: .5f).At(.5f, .5f), machine = Figure("claw-machine", 1020, AtRest),
                // The machine's picture isn't mirrored in Persian, so the red button is always on its right side.
                Layers().Size(140, 140).Tap(() => startNextTry()).Named("red button").FromMiddle(162, 354)),
            // The space above the panel is for the buttons in the corners.
            Layers(Panel(Look.Normal, LocalizationTerms.Meta.Popup.LuckyClaw.Shop, null, panelContent = Layers()).Wide(PanelWidth))
                .Pad(0, 144, 0, 0)),
        cornerButtons = Layers(
            InfoButton(ShowInfo).At(0, 0, Theme.Margin, Theme.Margin),
            CloseButton(CloseSelf).At(1, 0, -Theme.Margin, Theme.Margin)).Fill())
        .Size(Theme.ScreenWidth, Theme.ScreenHeight);

    protected override void Started() => UpdateUiState();

    /// <summary>Shows the balls and the button for the next try. Call it when the animation of the last try is over.</summary>
    void UpdateUiState()
    {
        shownTry = null;
        cornerButtons.Object.Active = true;
        panelContent.Refill(() => [Column(Theme.Inner,
            Heading(LocalizationTerms.Meta.Popup.LuckyClaw.InGoldenBall),
            GoldenBallRewards(),
            Row(60, Each([LuckyClawBallColor.Gold, LuckyClawBallColor.Pink, LuckyClawBallColor.Blue], BallCounter)),
            TryButtonArea())]);
    }

    Component TryButtonArea()
    {
        tryButton = MakeTryButton();
        return Layers(tryButton).AtLeast(0, 140);
    }

    Component GoldenBallRewards()
    {
        var rewards = Claw.CurrentStage.rewards.First(ball => ball.isSpecial).reward;
        float size = Math.Min(120, (InnerWidth - 40) / InventoryReward.WidthShare / Math.Max(1, rewards.Count));
        var story = Run.Get<Story>();
        return Row(0, Each(rewards, reward => InventoryReward.Make(reward with { TaskModel = story.TaskOf(reward) }, size)))
            .Inset().Pad(16, 16).Size(InnerWidth, 230);
    }

    /// <summary>How many balls of this colour are in the machine.</summary>
    Component BallCounter(LuckyClawBallColor colour)
    {
        int count = Claw.CurrentStage.rewards.Count(ball => ball.color == colour);
        return Column(4, Icon($"claw-ball-{colour}".ToLowerInvariant(), 104), Text(Times(count)).Sized(40).OneLine());
    }

    /// <summary>Makes the button for the next try. Also sets what the red button on the machine does.</summary>
    Component MakeTryButton()
    {
        switch (LuckyClawPref.State)
        {
            case LuckyClawStateType.Purchase:
                startNextTry = Buy;
                var product = Claw.Config!.rewardShopModel;
                return Prices.Button(product.MarketSku, product.price, Buy).Size(460, 132);
            case LuckyClawStateType.Advertise:
                startNextTry = Watch;
                return VideoButton();
            default:
                startNextTry = TryFree;
                return Button(LocalizationTerms.General.Utils.Free, TryFree).Size(460, 132).Named("go on");
        }
    }

    Component VideoButton()
    {
        var face = Row(12, Icon("badge-video", 76), Text(LocalizationTerms.Meta.Popup.LuckyClaw.Again).OneLine());
        var button = Button(face, Watch, ButtonLook.Secondary).Size(500, 132).Named("watch");
        button.Usable = videos.CanShowAd();
        videos.ReportReady();
        if (button.Usable) return Column(8, button);
        return Column(8, Caption(LocalizationTerms.Meta.Popup.LuckyClaw.NoMoreFilms).Sized(30).Wide(InnerWidth), button);
    }

    void Watch()
    {
        if (shownTry == null && videos.CanShowAd()) videos.Watch(() => Claw.DrawFromCurrentStage(LuckyClawStateType.Advertise));
    }

    void TryFree()
    {
        if (shownTry == null && Claw.UnshownTries.Count == 0) Claw.DrawFromCurrentStage(LuckyClawStateType.Free);
    }

    void Buy()
    {
        if (shownTry != null) return;
        var order = Claw.CreateOrder();

        // Nothing to do after a successful purchase: LuckyClawLogic.Settle has drawn the ball, and Frame() below shows it.
        Checkout.Buy(order, onBought: _ => { }, onFailed: _ =>
        {
            EventSaleReports.Failed(order, PurchasePageType.OnDemand);
            PurchaseFeedback.ShowFailure(LocalizationTerms.General.Purchase.InfoInvalid);
        });
    }

    /// <summary>Shows the next try whose ball is drawn, as soon as no other dialog covers the machine.</summary>
    protected override void Frame()
    {
        if (shownTry != null || IsClosing) return;
        if (MainContainer.PopupManager.Top != this) return;
        if (!Claw.UnshownTries.TryDequeue(out var drawnTry)) return;

        // If the store confirmed a payment late, the player may already have got the rewards elsewhere. Then there is nothing to show.
        bool hasRewards = drawnTry.Ball.reward.Count > 0;  // some balls are empty, and these are always shown
        bool wasUnpackedElsewhere = hasRewards && drawnTry.OwedGoods.IsEmpty;
        if (wasUnpackedElsewhere) return;
        shownTry = drawnTry;
        Begin(ShowTry(drawnTry));
    }

    IEnumerator<Wait> ShowTry(ClawTry drawnTry)
    {
        tryButton.Object.Active = false;
        cornerButtons.Object.Active = false;
        machine.Puppet.Skin = $"{(int)drawnTry.Ball.color}";
        machine.Puppet.Play(GrabbingBall, loop: false);
        uncle.Puppet.Play("work");
        yield return Wait.Seconds(MachineSeconds / 2);
        uncle.Puppet.Play("happy");
        yield return Wait.Seconds(MachineSeconds / 2);
        machine.Puppet.Play(AtRest);
        uncle.Puppet.Play("idle");
        if (drawnTry.OwedGoods.IsEmpty) UpdateUiState();  // there is nothing to unpack
        else GiftUnpackerPopup.Show(drawnTry.OwedGoods, UpdateUiState, drawnTry.Skin);
    }

    static void ShowInfo() => MainContainer.PopupManager.ShowDialog<LuckyClawInfoPopup>(LuckyClawInfoPopup.Path);

    public override void CloseSelf()
    {
        if (shownTry == null) base.CloseSelf();
    }

    /// <summary>The dialog may be removed before the player has unpacked the ball. The rewards are credited then.</summary>
    protected override void Destroyed() => shownTry?.OwedGoods.CreditAll();
}
