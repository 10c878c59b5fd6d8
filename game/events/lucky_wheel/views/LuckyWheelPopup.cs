using Wemble.AdsAnalytics;
using Wemble.Inventory;
using Wemble.Shop;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Events;

/// <summary>The lucky wheel's dialog: the wheel, the jackpot, and a button that spins or stops the wheel.</summary>
public sealed class LuckyWheelPopup : BasePopup
{
    public const string Path = "popups/lucky-wheel";
    const float MusicVolumeWhileSpinning = .3f, PanelWidth = 600, ButtonWidth = 440;
    const double LookAtPrizeSeconds = .9;

    /// <summary>Waiting: the next spin isn't available yet.</summary>
    enum Phase { Waiting, Ready, Spinning, Stopping }

    Phase phase;
    Wheel wheel = null!;

    /// <summary>The part of the panel with the button, or with the time until the next spin.</summary>
    Box buttonArea = null!;
    Component closeButton = null!;
    int jackpotCoins;

    /// <summary>The prize that was drawn last.</summary>
    Debt? prize;

    LuckyWheelLogic Logic => Run.Get<LuckyWheelLogic>();

    /// <summary>Whether the wheel stands still. Only then can the player close the dialog.</summary>
    bool IsAtRest => phase is Phase.Waiting or Phase.Ready;

    protected override bool HidesUnderOtherDialogs => true;
    public override bool ShowsCoinBalance => true;

    protected override Component Build()
    {
        var pictures = Run.Get<LuckyWheelAssetProvider>().GetSpriteContainer();
        return Layers(
            Row(70,
                Layers(
                    Rays(1700, alpha: .5f).At(.5f, .5f, 0, -30),
                    wheel = Part("wheel", new Wheel(pictures)),
                    Figure("cat-walking", 190, "sleep").At(0, 1, -100, -6)),
                Layers(
                    Column(Theme.Gap,
                        Heading(LocalizationTerms.Meta.Popup.LuckyWheel.TopPrize),
                        Row(30, Icon("wheel-jackpot", 160), Text("").Shows(() => jackpotCoins, Digits).Sized(76).OneLine())
                            .Inset().Wide(PanelWidth - 110),
                        buttonArea = Layers().Pad(0, 0, 0, 18).High(250)).Pad(40, 110, 40, 40).On("panel").Wide(PanelWidth),
                    Ribbon(LocalizationTerms.Meta.Popup.LuckyWheel.Title, PanelWidth + 120, pictures.Ribbon).At(.5f, 0, 0, -60),
                    closeButton = CloseButton(CloseSelf, Look.Hard).At(1, 0, 84, -44))))
            .Pad(Theme.Margin, 20).Size(Theme.ScreenWidth, Theme.ScreenHeight);
    }

    protected override void Started() => UpdateWheel();

    /// <summary>Shows the prizes of the next spin, also while the player must still wait for it.</summary>
    void UpdateWheel()
    {
        jackpotCoins = Logic.LuckyWheelItemsConfig.JackpotCoins;
        wheel.ShowPrizes(Logic.LuckyWheelItemsConfig.rewardItemAndChance, mustWait: !Logic.IsRdyToSpin());
        SetPhase(Logic.IsRdyToSpin() ? Phase.Ready : Phase.Waiting);
    }

    protected override void Frame()
    {
        if (phase == Phase.Waiting && Logic.IsRdyToSpin()) UpdateWheel();
    }

    void SetPhase(Phase newPhase)
    {
        phase = newPhase;
        closeButton.Object.Active = IsAtRest;

        // Buttons stand at the lower edge. So the stop button is exactly where the player has tapped the spin button.
        buttonArea.Refill(() => [phase == Phase.Waiting ? MakeButtonArea() : MakeButtonArea().AtBottom()]);
    }

    Component MakeButtonArea()
    {
        if (phase == Phase.Waiting) return WaitingTime();
        if (phase != Phase.Ready) return StopButton();
        if (Logic.IsNextSpinFree) return FreeSpinButton();
        return Logic.LuckyWheelItemsConfig.costType == CostType.Coin ? CoinButton() : VideoButton();
    }

    Component WaitingTime() => Column(Theme.Gap,
        Words(LocalizationTerms.Meta.Popup.LuckyWheel.Waiting),
        Counter(Icon("clock", 74), Countdown(() => TimeUtil.ConvertToTextFormat(Logic.RemainedTime))));

    Component FreeSpinButton() => Column(Theme.Gap,
        LuckyWheelPref.IsFirstTimeToday ? Words(LocalizationTerms.Meta.Popup.LuckyWheel.FreeSpin) : null,
        SpinButton(Text(LocalizationTerms.Meta.Popup.LuckyWheel.Spin), StartSpinning).Named("go on"));

    Component CoinButton()
    {
        string price = Digits(Logic.LuckyWheelItemsConfig.coinNeededForSpin);
        return Column(Theme.Gap,
            Heading(LocalizationTerms.Meta.Popup.LuckyWheel.Spin),
            SpinButton(Row(12, Icon("coin", 72), Text(price).OneLine()), CoinSpinClicked).Named("pay"));
    }

    Button VideoButton()
    {
        AdHandler.RequestToCache(VideoAdType.LuckyWheel);
        AdjustEvents.Adv<AdvReadyEvent>(VideoAdType.LuckyWheel);
        var face = Row(12, Icon("badge-video", 76), Text(LocalizationTerms.Meta.Popup.LuckyWheel.Spin).OneLine());
        return SpinButton(face, AdvertiseSpinClicked, ButtonLook.Secondary).Named("watch");
    }

    Button StopButton()
    {
        var face = Text(LocalizationTerms.Meta.Popup.LuckyWheel.Stop);
        var button = SpinButton(face, () => Begin(StopSpinningAndGiveReward()), ButtonLook.Danger).Named("go on");
        button.Usable = phase == Phase.Spinning;
        return button;
    }

    static Label Words(string words) => Caption(words).Wide(PanelWidth - 90);

    static Button SpinButton(Component face, Action tapped, ButtonLook? look = null) => Button(face, tapped, look).Size(ButtonWidth, 132);

    void CoinSpinClicked()
    {
        if (phase != Phase.Ready) return;
        if (Logic.TryPayCoins()) StartSpinning();
        else ShopBundlePopup.ShowWithChecked(onFinished: null, PurchasePageName.MetaSpecialIcon);
    }

    void AdvertiseSpinClicked() => AdvertiseFlowHelper.RequestAndShowAdv(new(VideoAdType.LuckyWheel, OnReward: () =>
    {
        // Save the payment first. If the dialog was closed during the video, the player can spin the wheel the next time.
        LuckyWheelPref.SetPaid(CostType.Advertise, isPaid: true);
        if (!Object.IsGone) StartSpinning();
    }));

    void StartSpinning()
    {
        if (phase != Phase.Ready) return;
        PlindoMusic.SetVolumeMeta(MusicVolumeWhileSpinning);
        wheel.Spin();
        SetPhase(Phase.Spinning);
    }

    IEnumerator<Wait> StopSpinningAndGiveReward()
    {
        if (phase != Phase.Spinning) yield break;
        var (slot, drawnPrize) = Logic.Draw();
        prize = drawnPrize;
        SetPhase(Phase.Stopping);
        yield return Wait.For(wheel.StopAt(slot));
        yield return Wait.Seconds(LookAtPrizeSeconds);
        ReportPrize(drawnPrize);
        GiftUnpackerPopup.Show(drawnPrize, OnPrizeTaken);
    }

    /// <summary>All prizes are reported as rewards of a video, whatever the spin has cost.</summary>
    static void ReportPrize(Debt drawnPrize) =>
        AdjustEvents.Adv<AdvCompleteEvent>(VideoAdType.LuckyWheel, SinkAndSourceData.Of(drawnPrize.Rewards));

    void OnPrizeTaken()
    {
        Logic.RestartWait();  // the waiting time counts from now, not from the draw
        PlindoMusic.SetVolumeMeta(1);
        UpdateWheel();
    }

    public override void CloseSelf()
    {
        if (IsAtRest) base.CloseSelf();
    }

    /// <summary>The dialog may be removed before the player has unpacked the prize. It is credited then.</summary>
    protected override void Destroyed()
    {
        prize?.CreditAll();
        if (!IsAtRest) PlindoMusic.SetVolumeMeta(1);
    }
}
