using Wemble.AdsAnalytics;
using Wemble.Inventory;
using Wemble.Shop;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Events;

/// <summary>The wheel, its top prize, and the one button that its state asks for.</summary>
public sealed class LuckyWheelPopup : BasePopup
{
    public const string Path = "popups/lucky-wheel";
    const float MusicWhileSpinning = .3f, PanelWidth = 600, ButtonWidth = 440;
    const double LookAtPrizeSeconds = .9;

    enum Phase { Waiting, Ready, Spinning, Stopping }

    Phase phase;
    Wheel wheel = null!;
    Box offer = null!;
    Component cross = null!;
    int topPrize;
    Debt? prize;

    LuckyWheelLogic Logic => Run.Get<LuckyWheelLogic>();
    bool IsAtRest => phase is Phase.Waiting or Phase.Ready;

    protected override bool HidesUnderOtherDialogs => true;
    public override bool ShowsCoinBalance => true;

    protected override Component Build()
    {
        var pictures = Run.Get<LuckyWheelAssetProvider>().GetSpriteContainer();
        return Layers(
            Row(70,
                Layers(Rays(1700, alpha: .5f).At(.5f, .5f, 0, -30), wheel = Part("wheel", new Wheel(pictures)), Figure("cat-walking", 190, "sleep").At(0, 1, -100, -6)),
                Layers(
                    Column(Theme.Gap,
                        Heading(LocalizationTerms.Meta.Popup.LuckyWheel.TopPrize),
                        Row(30, Icon("wheel-jackpot", 160), Text("").Shows(() => topPrize, Digits).Sized(76).OneLine()).Inset().Wide(PanelWidth - 110),
                        offer = Layers().Pad(0, 0, 0, 18).High(250)).Pad(40, 110, 40, 40).On("panel").Wide(PanelWidth),
                    Ribbon(LocalizationTerms.Meta.Popup.LuckyWheel.Title, PanelWidth + 120, pictures.Ribbon).At(.5f, 0, 0, -60),
                    cross = CloseButton(CloseSelf, Look.Hard).At(1, 0, 84, -44)))).Pad(Theme.Margin, 20).Size(Theme.ScreenWidth, Theme.ScreenHeight);
    }

    protected override void Started() => ShowNextSpin();

    void ShowNextSpin()
    {
        Logic.ResetIfNeeded();
        topPrize = Logic.LuckyWheelItemsConfig.TopPrize;
        if (Logic.IsRdyToSpin()) wheel.Offer(Logic.LuckyWheelItemsConfig.rewardItemAndChance);
        else wheel.Remember(Logic.LastSpin.rewardItemAndChance, LuckyWheelPref.WonSlot);
        Enter(Logic.IsRdyToSpin() ? Phase.Ready : Phase.Waiting);
    }

    protected override void Frame()
    {
        if (phase == Phase.Waiting && (Logic.ResetIfNeeded() || Logic.IsRdyToSpin())) ShowNextSpin();
    }

    void Enter(Phase next)
    {
        phase = next;
        cross.Object.Active = IsAtRest;
        // Stop comes to lie where Spin was: under the hand.
        offer.Refill(() => [phase == Phase.Waiting ? Offer() : Offer().Down()]);
    }

    Component Offer() => phase switch
    {
        Phase.Waiting => Column(Theme.Gap, Words(LocalizationTerms.Meta.Popup.LuckyWheel.Waiting),
            Counter(Icon("clock", 74), Countdown(() => TimeUtil.ConvertToTextFormat(Logic.RemainedTime)))),
        Phase.Ready when Logic.CostsNothing => Column(Theme.Gap, LuckyWheelPref.IsFirstTimeToday ? Words(LocalizationTerms.Meta.Popup.LuckyWheel.FreeSpin) : null,
            SpinButton(Text(LocalizationTerms.Meta.Popup.LuckyWheel.Spin), StartSpinning).Named("go on")),
        Phase.Ready when Logic.LuckyWheelItemsConfig.costType == CostType.Coin => Column(Theme.Gap, Heading(LocalizationTerms.Meta.Popup.LuckyWheel.Spin),
            SpinButton(Row(12, Icon("coin", 72), Text(Digits(Logic.LuckyWheelItemsConfig.coinNeededForSpin)).OneLine()), CoinSpinClicked).Named("pay")),
        Phase.Ready => FilmButton(),
        _ => StopButton(),
    };

    static Label Words(string words) => Caption(words).Wide(PanelWidth - 90);

    static Button SpinButton(Component face, Action tapped, ButtonLook? look = null) => Button(face, tapped, look).Size(ButtonWidth, 132);

    Button FilmButton()
    {
        AdHandler.RequestToCache(VideoAdType.LuckyWheel);
        AdjustEvents.Adv<AdvReadyEvent>(VideoAdType.LuckyWheel);
        return SpinButton(Row(12, Icon("badge-video", 76), Text(LocalizationTerms.Meta.Popup.LuckyWheel.Spin).OneLine()), AdvertiseSpinClicked, ButtonLook.Secondary).Named("watch");
    }

    Button StopButton()
    {
        var stop = SpinButton(Text(LocalizationTerms.Meta.Popup.LuckyWheel.Stop), () => Begin(StopSpinningAndGiveReward()), ButtonLook.Danger).Named("go on");
        stop.Usable = phase == Phase.Spinning;
        return stop;
    }

    void CoinSpinClicked()
    {
        if (phase != Phase.Ready) return;
        if (Logic.TryPayCoins()) StartSpinning();
        else ShopBundlePopup.ShowWithChecked(null, PurchasePageName.MetaSpecialIcon);
    }

    void AdvertiseSpinClicked() => AdvertiseFlowHelper.RequestAndShowAdv(new(VideoAdType.LuckyWheel, OnReward: () =>
    {
        LuckyWheelPref.SetPaid(CostType.Advertise, true);
        if (!Object.IsGone) StartSpinning();
    }));

    void StartSpinning()
    {
        if (phase != Phase.Ready) return;
        PlindoMusic.SetVolumeMeta(MusicWhileSpinning);
        wheel.Spin();
        Enter(Phase.Spinning);
    }

    IEnumerator<Wait> StopSpinningAndGiveReward()
    {
        if (phase != Phase.Spinning) yield break;
        (int slot, prize) = Logic.Draw();
        Enter(Phase.Stopping);
        yield return Wait.For(wheel.StopAt(slot));
        yield return Wait.Seconds(LookAtPrizeSeconds);
        AdjustEvents.Adv<AdvCompleteEvent>(VideoAdType.LuckyWheel, SinkAndSourceData.Of(prize.Rewards));
        GiftUnpackerPopup.Show(prize, GiftTaken);
    }

    void GiftTaken()
    {
        Logic.RestartWait();
        PlindoMusic.SetVolumeMeta(1);
        ShowNextSpin();
    }

    public override void CloseSelf()
    {
        if (IsAtRest) base.CloseSelf();
    }

    /// <summary>Another screen may have swept it away.</summary>
    protected override void Destroyed()
    {
        prize?.CreditAll();
        if (!IsAtRest) PlindoMusic.SetVolumeMeta(1);
    }
}
