using System.Globalization;
using Wemble.AdsAnalytics;
using Wemble.Inventory;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Shop;

/// <summary>How many hearts there are, when the next one comes, and a refill for coins.</summary>
public sealed class HeartPopup : BasePopup
{
    public const string Path = "popups/heart";

    const float Inner = 668;

    readonly MetaInventory inventory = MainContainer.MetaInventory;
    readonly GameHeartController? controller = MainContainer.GameHeartController;
    readonly HeartAdvController film = new();

    /// <summary>Opened by a player who wanted to start a level; changes only what is reported.</summary>
    public bool IsFromLevelStart { get; set; }

    SceneObject? bigHeart;
    int heartsShown;

    int Missing => inventory.GetMaxHeart() - inventory.Heart;
    public override bool ShowsCoinBalance => Missing > 0 && !inventory.HeartInfinitActive;
    protected override bool HidesUnderOtherDialogs => true;
    static int Price => MainContainer.GameEconomyConfig.RefillCoin;

    protected override void Created() => HeartReports.Opened();
    protected override void Enabled() => inventory.AnyHeartStateUpdated += ShowHearts;
    protected override void Disabled() => inventory.AnyHeartStateUpdated -= ShowHearts;
    protected override void OnClosing() => HeartReports.Closed();

    /// <summary>A heart that comes, by the clock or for coins, is greeted.</summary>
    void ShowHearts()
    {
        bool hasGained = bigHeart != null && inventory.Heart > heartsShown && !inventory.HeartInfinitActive;
        Rebuild();
        if (!hasGained) return;
        bigHeart!.Punch(new(.25f, .25f, 0), .5, swings: 3);
        bigHeart!.Throw("slot-hint");
        PlindoAudio.Play(AudioLibrary.STAR);
    }

    protected override Component Build()
    {
        var panel = Panel(Look.Normal, Missing > 0 ? LocalizationTerms.General.Popup.HeartPopup.Fill : LocalizationTerms.General.Popup.HeartPopup.Title, Close,
            [.. inventory.HeartInfinitActive ? Endless() : Missing > 0 ? Counted() : Full()]);
        // She looks to the right: the panel stands there in both languages.
        var nana = Figure("nana-golab", 640, "talk").Down();
        var card = Run.Get<ShopSockets>().HeartCards.GetAll().FirstOrDefault();
        return Run.Get<Reading>().RightToLeft ? Row(Theme.Gap, card, panel, nana) : Row(Theme.Gap, nana, panel, card);
    }

    Component?[] Endless() => [Icon("heart-infinite", 250), Countdown(""), Aside(LocalizationTerms.General.Popup.HeartPopup.Endless)];

    Component?[] Full() => [BigHeart(), Hearts(), Text(LocalizationTerms.General.Popup.HeartPopup.Full).Sized(Theme.Heading), Space(0, 10)];

    Component?[] Counted() =>
    [
        BigHeart(),
        Hearts(),
        Countdown(LocalizationTerms.General.Popup.HeartPopup.NextHeart),
        RefillButton(),
        CanWatch ? WatchButton() : Aside(LocalizationTerms.General.Popup.HeartPopup.Tea),
    ];

    /// <summary>The price is for all of them, however few are missing.</summary>
    Button RefillButton() => Button(Row(14,
        Layers(Icon("heart", 96), WhiteText($"+{PersianUtil.ToLocalizeNumbers(Missing)}", 38, ButtonLook.Danger.Outline).Pad(0, 0, 0, 8)),
        Text(string.Format(CultureInfo.InvariantCulture, LocalizationTerms.General.Popup.HeartPopup.FillAll, Digits(inventory.GetMaxHeart()))).Sized(50),
        Space().Grow(),
        Icon("coin", 66), Text(Digits(Price))), RefillHeart).Wide(Inner).Named("refill");

    bool CanWatch => film.CanShowAd();

    Button WatchButton() => Button(
        Row(16, Icon("badge-video", 66), Text(LocalizationTerms.General.Popup.HeartPopup.WatchAdd), Icon("heart", 62)),
        ShowAdVideo, ButtonLook.Secondary).Wide(Inner).Named("watch");

    Component BigHeart()
    {
        var heart = Layers(Icon("heart", 220), WhiteText(Digits(inventory.Heart), 100, ButtonLook.Danger.Outline).Pad(0, 0, 0, 16));
        (bigHeart, heartsShown) = (heart.Object, inventory.Heart);
        return heart;
    }

    Component Hearts() => Row(14, Each(Enumerable.Range(0, inventory.GetMaxHeart()), i =>
    {
        var heart = Icon("heart", 56);
        if (i >= inventory.Heart) heart.Alpha = .28f;
        return heart;
    }));

    Component Countdown(string words) => Row(16,
        words == "" ? null : Caption(words).OneLine(),
        Space().Grow(),
        Text("").Sized(52).OneLine().Shows(() => controller?.TimerSeconds, _ => controller?.TimerText ?? ""),
        words == "" ? Space().Grow() : null,
        Icon("clock", 84)).Inset().Size(Inner, 104);

    static Label Aside(string words) => Speech(words).Sized(32).Coloured(Theme.SoftInk).Wide(Inner);

    protected override void Started()
    {
        if (CanWatch) film.ReportReady();
    }

    void ShowAdVideo() => film.Watch(() =>
    {
        inventory.AddEarnedHearts(film.GetAddingHeart());
        HeartReports.Watched();
    });

    public void RefillHeart()
    {
        if (inventory.CurrentCoin < Price)
        {
            HeartReports.LacksCoins();
            ShopBundlePopup.ShowWithChecked(null, PurchasePageName.HeartPopup);
            return;
        }
        int added = Missing;
        inventory.CurrentCoin -= Price;
        HeartReports.Refilled(added, Price, IsFromLevelStart);
        inventory.Heart = inventory.GetMaxHeart();
    }
}
