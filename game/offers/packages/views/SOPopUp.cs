using Wemble.Inventory;
using Wemble.Shop;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Offers;

/// <summary>A package in its niche, its things and prices beside it, and the neighbour who sells it. It stays open when its time is up.</summary>
public abstract class SOPopUp : BasePopup
{
    protected const int MostInARow = 4;

    const float PanelWidth = 1250, Words = 540;

    protected SpecialOffer Offer { get; private set; } = null!;
    protected Deal Deal { get; private set; } = null!;
    protected SOModel Model => Deal.Model;

    /// <summary>In place of the purchase.</summary>
    internal Action? OnBuy { get; set; }

    protected Component Back { get; private set; } = null!;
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
        (Offer, Deal) = (offer, deal);
        AnalyticsSourceSinkPref.ItemType = AnalyticsSourceSink.ItemTypeOtherShops;
        OfferReports.Opened();
    }

    /// <summary>The icon follows the dialog, however that has gone.</summary>
    protected override void Destroyed()
    {
        if (Deal != null) Offer.ShowIcon(Deal);
    }

    /// <param name="above">Hangs under the panel's upper edge.</param>
    protected Component Stand(string ribbon, string niche, string picture, Component seller, Component? above = null)
    {
        Back = Layers(
            above?.At(.5f, 0, 0, 22),
            Niche(niche, picture).At(0, 1, 48, -58),
            Column(Theme.Inner, ClockStrip(Countdown(() => OfferIcons.HoursClock(Deal.Left)), 290, 64),
                Things().Size(Words, above == null ? 420 : 370), Price()).At(1, 1, -58, -52),
            Ribbon(Product.Words(Model.name), 860, ribbon).At(.5f, 0, 0, -92),
            (Seal = Part("discount", new DiscountBadge(Model.discount))).At(0, 0, -50, above == null ? -16 : 70),
            CloseButton(CloseSelf).At(1, 0, 18, -30)).Size(PanelWidth, 846).On("panel");
        return Layers(Back.At(1, 1, -60, -56), seller).Size(1840, Theme.ScreenHeight);
    }

    /// <summary>Turned to the goods.</summary>
    protected static Figure Person(string puppet, float height) => Figure(puppet, height, "idle").MirroredForRtl();

    /// <summary>Shows its two pictures in turn, the second first.</summary>
    protected static Sprite Blinking(string picture, double seconds)
    {
        var pictures = Run.Current.Get<Pictures>();
        Picture first = pictures.Of(picture + "-2"), second = pictures.Of(picture + "-1");
        var light = Icon(first);
        light.Object.Value(0, 2, 2 * seconds, phase => light.Picture = phase < 1 ? first : second).With(Ease.Linear).Loop(-1);
        return light;
    }

    Component Niche(string niche, string picture) => Layers(
        Icon(niche),
        Icon(picture, 520).At(.5f, 0, 0, 66),
        Model.gold > 0 ? Row(24, Icon("coin", 100), WhiteText(Digits(Model.gold), 96, Theme.Ink)).Size(500, 128).At(.5f, 1, 0, -28) : null).Size(560, 680);

    /// <summary>How many of so many things stand in the upper row.</summary>
    protected virtual int InUpperRow(int things) => things < MostInARow ? 0 : things / 2;

    Component Things()
    {
        var things = Model.GoodsExceptCoins();
        int above = InUpperRow(things.Length);
        float size = things.Length > 3 ? 104 : things.Length > 2 ? 128 : 170;
        return Layers(Column(Theme.Inner, above > 0 ? ThingRow(things[..above], size, above > 2 ? 32 : 64) : null, ThingRow(things[above..], size, things.Length - above > 2 ? 12 : 64)))
            .On("panel-inset");
    }

    static Component ThingRow(RewardItem[] things, float size, float gap) => Row(gap, Each(things, thing =>
        Column(2, InventoryReward.Picture(thing, size).Size(size, size), Text(InventoryReward.Amount(thing)).Sized(size * .4f).OneLine())
            .Wide(size * (thing.IsInfiniteForMinutes ? 1.3f : 1.1f)).Named($"{thing.Type}"))).Named("things");

    Component Price()
    {
        NewPrice = Prices.Label(Model.marketSku, (int)Model.finalPrice);
        Strike = Icon("price-strike", 150);
        // The tag's hole is on the left in both languages.
        float aside = Run.Get<Reading>().RightToLeft ? -14 : 14;
        OldPrice = Layers(Layers(Text(Digits((int)Model.price)).Sized(40).OneLine().Wide(150), Strike).At(.5f, .5f, aside, -3)).Size(230, 84).On("price-tag");
        OldPrice.Object.Angle = 4;
        return Layers(Button(NewPrice, Buy).Wide(Words).Down().Named("buy"), OldPrice.At(.5f, 0)).High(190);
    }

    /// <summary>Ends the price's entrance. Called when the player taps the button before the price is there.</summary>
    protected virtual void ShowPriceAtOnce() => NewPrice.Alpha = 1;

    void Buy()
    {
        // Nobody buys at a price that they haven't seen: the first tap shows it, the next one buys.
        if (NewPrice.Alpha < 1) ShowPriceAtOnce();
        else if (OnBuy != null) OnBuy();
        else SpecialOfferPurchaseManager.Buy(Offer, Deal);
    }
}
