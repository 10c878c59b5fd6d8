using System.Globalization;
using Wemble.AdsAnalytics;
using Wemble.Inventory;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Shop;

/// <summary>Shows how many hearts the player has and when the next one comes, and sells a refill for coins.</summary>
public sealed class HeartPopup : BasePopup
{
    public const string Path = "popups/heart";

    const float ContentWidth = 668;

    readonly MetaInventory inventory = MainContainer.MetaInventory;
    readonly GameHeartController? heartTimer = MainContainer.GameHeartController;
    readonly HeartAdvController videoAdvert = new();

    SceneObject? bigHeart;

    /// <summary>The count on the big heart. Null until it is shown for the first time.</summary>
    int? heartsShown;

    /// <summary>Whether the player wanted to start a level when this dialog opened. It only changes the reports.</summary>
    public bool IsFromLevelStart { get; set; }

    int MissingHearts => inventory.GetMaxHeart() - inventory.Heart;
    public override bool ShowsCoinBalance => MissingHearts > 0 && !inventory.HeartInfinitActive;
    protected override bool HidesUnderOtherDialogs => true;
    static int Price => MainContainer.GameEconomyConfig.RefillCoin;

    protected override void Created() => HeartReports.Opened();
    protected override void Enabled() => inventory.AnyHeartStateUpdated += ShowHearts;
    protected override void Disabled() => inventory.AnyHeartStateUpdated -= ShowHearts;
    protected override void OnClosing() => HeartReports.Closed();

    /// <summary>Updates the dialog, with an animation if the player has got a heart.</summary>
    void ShowHearts()
    {
        bool hasNewHeart = inventory.Heart > heartsShown && !inventory.HeartInfinitActive;
        Rebuild();  // makes a new big heart
        if (!hasNewHeart) return;
        bigHeart!.Punch(new(.25f, .25f, 0), .5, swings: 3);
        bigHeart!.StartBurst("slot-hint");
        PlindoAudio.Play(AudioLibrary.STAR);
    }

    protected override Component Build()
    {
        string title = MissingHearts > 0
            ? LocalizationTerms.General.Popup.HeartPopup.Fill
            : LocalizationTerms.General.Popup.HeartPopup.Title;
        var panel = Panel(Look.Normal, title, Close, [.. Content()]);
        var nana = Figure("nana-golab", 640, "talk").AtBottom();
        var card = Run.Get<ShopSockets>().HeartCards.GetAll().FirstOrDefault();
        // The picture of Nana Golab looks to the right, so the panel stands to the right of her in both languages.
        return Run.Get<Reading>().RightToLeft ? Row(Theme.Gap, card, panel, nana) : Row(Theme.Gap, nana, panel, card);
    }

    Component?[] Content()
    {
        if (inventory.HeartInfinitActive) return InfiniteHearts();
        return MissingHearts > 0 ? HeartsAndRefill() : FullHearts();
    }

    Component?[] InfiniteHearts() =>
        [Icon("heart-infinite", 250), Countdown(""), Remark(LocalizationTerms.General.Popup.HeartPopup.Endless)];

    Component?[] FullHearts() =>
        [BigHeart(), HeartRow(), Text(LocalizationTerms.General.Popup.HeartPopup.Full).Sized(Theme.Heading), Space(0, 10)];

    Component?[] HeartsAndRefill() =>
    [
        BigHeart(),
        HeartRow(),
        Countdown(LocalizationTerms.General.Popup.HeartPopup.NextHeart),
        RefillButton(),
        CanWatchVideo ? VideoButton() : Remark(LocalizationTerms.General.Popup.HeartPopup.Tea),
    ];

    /// <summary>A refill always costs the same, even if only one heart is missing.</summary>
    Button RefillButton() => Button(Row(14,
        Layers(
            Icon("heart", 96),
            WhiteText($"+{Digits(MissingHearts)}", 38, ButtonLook.Danger.Outline).Pad(0, 0, 0, 8)),
        Text(FillAllText()).Sized(50),
        Space().Grow(),
        Icon("coin", 66), Text(Digits(Price))), RefillHeart).Wide(ContentWidth).Named("refill");

    string FillAllText() =>
        string.Format(CultureInfo.InvariantCulture, LocalizationTerms.General.Popup.HeartPopup.FillAll, Digits(inventory.GetMaxHeart()));

    bool CanWatchVideo => videoAdvert.CanShowAd();

    Button VideoButton() => Button(
        Row(16, Icon("badge-video", 66), Text(LocalizationTerms.General.Popup.HeartPopup.WatchAdd), Icon("heart", 62)),
        ShowAdVideo, ButtonLook.Secondary).Wide(ContentWidth).Named("watch");

    Component BigHeart()
    {
        var heart = Layers(Icon("heart", 220), WhiteText(Digits(inventory.Heart), 100, ButtonLook.Danger.Outline).Pad(0, 0, 0, 16));
        bigHeart = heart.Object;
        heartsShown = inventory.Heart;
        return heart;
    }

    Component HeartRow() => Row(14, Each(Enumerable.Range(0, inventory.GetMaxHeart()), i =>
    {
        var heart = Icon("heart", 56);
        if (i >= inventory.Heart) heart.Alpha = .28f;
        return heart;
    }));

    /// <summary>Shows when the next heart comes, or when the infinite hearts end.</summary>
    /// <param name="words">The words before the time. If they are empty, the time stands in the middle.</param>
    Component Countdown(string words) => Row(16,
        words == "" ? null : Caption(words).OneLine(),
        Space().Grow(),
        Text("").Sized(52).OneLine().Shows(() => heartTimer?.TimerSeconds, _ => heartTimer?.TimerText ?? ""),
        words == "" ? Space().Grow() : null,
        Icon("clock", 84)).Inset().Size(ContentWidth, 104);

    static Label Remark(string words) => Speech(words).Sized(32).Coloured(Theme.SoftInk).Wide(ContentWidth);

    protected override void Started()
    {
        if (CanWatchVideo) videoAdvert.ReportReady();
    }

    void ShowAdVideo() => videoAdvert.Watch(() =>
    {
        inventory.AddEarnedHearts(videoAdvert.GetAddingHeart());
        HeartReports.VideoWatched();
    });

    void RefillHeart()
    {
        if (inventory.CurrentCoin < Price)
        {
            HeartReports.NotEnoughCoins();
            ShopBundlePopup.ShowWithChecked(onFinished: null, PurchasePageName.HeartPopup);
            return;
        }
        int addedHearts = MissingHearts;
        inventory.CurrentCoin -= Price;
        HeartReports.Refilled(addedHearts, Price, IsFromLevelStart);
        inventory.Heart = inventory.GetMaxHeart();
    }
}
