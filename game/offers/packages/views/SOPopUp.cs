using Wemble.Inventory;
using Wemble.Shop;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Offers;

/// <summary>
/// The dialog of a package. It shows the package's picture, its rewards and prices, and the neighbour who sells it. It stays open when the
/// package's time is over.
/// </summary>
public abstract class SOPopUp : BasePopup
{
    protected const int MaxRewardsInARow = 4;

    const float PanelWidth = 1250, ContentWidth = 540;

    protected SpecialOffer Offer { get; private set; } = null!;
    protected Deal Deal { get; private set; } = null!;
    protected SOModel Model => Deal.Model;

    /// <summary>Called instead of the purchase when the player clicks the buy button. Developers use it to get packages for free.</summary>
    internal Action? OnBuy { get; set; }

    // The starter pack's dialog animates these parts. MainPanel holds everything but the seller. Strike is the line through the old price.
    protected Component MainPanel { get; private set; } = null!;
    protected Component OldPrice { get; private set; } = null!;
    protected Sprite Strike { get; private set; } = null!;
    protected Label NewPrice { get; private set; } = null!;
    protected DiscountBadge Seal { get; private set; } = null!;

    public static void Request(SpecialOffer offer, Deal deal) => MainContainer.PopupManager.RequestPopup(() => Show(offer, deal));

    public static SOPopUp Show(SpecialOffer offer, Deal deal)
    {
        var popup = MainContainer.PopupManager.ShowDialog<SOPopUp>(offer.PopupPath);
        popup.Config(offer, deal);
        return popup;
    }

    protected void Config(SpecialOffer offer, Deal deal)
    {
        Offer = offer;
        Deal = deal;
        AnalyticsSourceSinkPref.ItemType = AnalyticsSourceSink.ItemTypeOtherShops;
        OfferReports.Opened();
    }

    /// <summary>Shows the package's icon on the map when the dialog has closed.</summary>
    protected override void Destroyed()
    {
        if (Deal != null) Offer.ShowIcon(Deal);
    }

    /// <summary>Makes the content of the dialog.</summary>
    /// <param name="lights">A decoration that hangs at the panel's upper edge. The rewards then get less room.</param>
    protected Component MakeContent(string ribbon, string frame, string picture, Component seller, Component? lights = null)
    {
        MainPanel = Layers(
            lights?.At(.5f, 0, 0, 22),
            PictureWithCoins(frame, picture).At(0, 1, 48, -58),
            Column(Theme.Inner, ClockStrip(Countdown(() => OfferIcons.HoursClock(Deal.Left)), 290, 64),
                Rewards().Size(ContentWidth, lights == null ? 420 : 370), Price()).At(1, 1, -58, -52),
            Ribbon(Product.Translate(Model.name), 860, ribbon).At(.5f, 0, 0, -92),
            (Seal = Part("discount", new DiscountBadge(Model.discount))).At(0, 0, -50, lights == null ? -16 : 70),
            CloseButton(CloseSelf).At(1, 0, 18, -30)).Size(PanelWidth, 846).On("panel");
        return Layers(MainPanel.At(1, 1, -60, -56), seller).Size(1840, Theme.ScreenHeight);
    }

    /// <summary>Makes the person who sells the package. They look towards the panel.</summary>
    protected static Figure Person(string puppet, float height) => Figure(puppet, height, "idle").MirroredForRtl();

    /// <summary>Makes a light that switches between its two pictures all the time.</summary>
    /// <param name="seconds">How long each picture is shown.</param>
    protected static Sprite Blinking(string picture, double seconds)
    {
        var pictures = Run.Current.Get<Pictures>();
        Picture first = pictures.Of(picture + "-2"), second = pictures.Of(picture + "-1");
        var light = Icon(first);
        light.Object.Animate(0, 2, 2 * seconds, phase => light.Picture = phase < 1 ? first : second).With(Ease.Linear).Loop(-1);
        return light;
    }

    /// <summary>Shows the package's picture in its frame, and how many coins the package contains.</summary>
    Component PictureWithCoins(string frame, string picture) => Layers(
        Icon(frame),
        Icon(picture, 520).At(.5f, 0, 0, 66),
        Model.gold > 0
            ? Row(24, Icon("coin", 100), WhiteText(Digits(Model.gold), 96, Theme.Ink)).Size(500, 128).At(.5f, 1, 0, -28)
            : null).Size(560, 680);

    /// <returns>How many of the rewards are shown in the upper row.</returns>
    protected virtual int UpperRowCount(int rewardCount) => rewardCount < MaxRewardsInARow ? 0 : rewardCount / 2;

    /// <summary>Shows all rewards except the coins, in one or two rows.</summary>
    Component Rewards()
    {
        var rewards = Model.GoodsExceptCoins();
        int upperCount = UpperRowCount(rewards.Length);
        int lowerCount = rewards.Length - upperCount;
        float size = rewards.Length > 3 ? 104 : rewards.Length > 2 ? 128 : 170;
        var upperRow = upperCount > 0 ? RewardRow(rewards[..upperCount], size, gap: upperCount > 2 ? 32 : 64) : null;
        var lowerRow = RewardRow(rewards[upperCount..], size, gap: lowerCount > 2 ? 12 : 64);
        return Layers(Column(Theme.Inner, upperRow, lowerRow)).On("panel-inset");
    }

    static Component RewardRow(RewardItem[] rewards, float size, float gap) => Row(gap, Each(rewards, reward =>
        Column(2, InventoryReward.Picture(reward, size).Size(size, size), Text(InventoryReward.Amount(reward)).Sized(size * .4f).OneLine())
            .Wide(size * (reward.IsInfiniteForMinutes ? 1.3f : 1.1f)).Named($"{reward.Type}"))).Named("things");

    Component Price()
    {
        NewPrice = Prices.Label(Model.marketSku, (int)Model.finalPrice);
        Strike = Icon("price-strike", 150);
        // The price tag's picture has a hole on its left side in both languages, so the text must stand a little to the right.
        float offset = Run.Get<Reading>().Unmirrored(14);
        var crossedOutPrice = Layers(Text(Digits((int)Model.price)).Sized(40).OneLine().Wide(150), Strike);
        OldPrice = Layers(crossedOutPrice.At(.5f, .5f, offset, -3)).Size(230, 84).On("price-tag");
        OldPrice.Object.Angle = 4;
        return Layers(Button(NewPrice, Buy).Wide(ContentWidth).AtBottom().Named("buy"), OldPrice.At(.5f, 0)).High(190);
    }

    /// <summary>Ends the animation of the price. Called if the player clicks the buy button before the new price is visible.</summary>
    protected virtual void ShowPriceAtOnce() => NewPrice.Alpha = 1;

    void Buy()
    {
        // Players must not buy at a price that they haven't seen: the first click only shows it, and the next one buys.
        if (NewPrice.Alpha < 1) ShowPriceAtOnce();
        else if (OnBuy != null) OnBuy();
        else SpecialOfferPurchaseManager.Buy(Offer, Deal);
    }
}
