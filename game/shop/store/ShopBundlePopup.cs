using Wemble.AdsAnalytics;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Shop;

/// <summary>Nana Golab's stall: a short first page, chosen for the player, and all items behind "More".</summary>
public sealed class ShopBundlePopup : BasePopup
{
    public const string Path = "popups/shop-bundle";

    const int BundlesOnFirstPage = 2, SinglesOnFirstPage = 3, BundlesOnAShelf = 3, SinglesOnAShelf = 6, FeaturesCardAmongSingles = 3;
    const float FirstPageWidth = 1332, AllItemsWidth = 1950;

    readonly Catalogue catalogue = Catalogue.InForce();
    readonly Stall stall = new();
    PurchasePageName page;
    bool showsAll, areCardsStale;
    double openedAt;

    ShopSockets Sockets => Run.Get<ShopSockets>();

    public static void ShowWithChecked(Action? onFinished, PurchasePageName purchasePageName)
    {
        var popups = MainContainer.PopupManager;
        BasePopup shop = GameConfigRepository.IsShopVersion1 ? popups.ShowDialog<ShopPopup>(ShopPopup.Path) : popups.ShowDialog<ShopBundlePopup>(Path);
        shop.OnClose = onFinished;
        (shop as ShopBundlePopup)?.SetPurchaseLocation(purchasePageName);
    }

    public void SetPurchaseLocation(PurchasePageName from) => page = from;

    /// <summary>By now its opener has said where from.</summary>
    protected override void Started()
    {
        openedAt = Clock.Real;
        ShopReports.Opened(page);
        Sockets.Opened.CallAll();
    }

    public void MoreButton()
    {
        showsAll = true;
        FlurryAnalytics.ShopClickedOnMore();
        Rebuild();
    }

    /// <summary>The features are asked for their cards anew, and all drop onto their shelves again.</summary>
    public void StartReAnimatingAllItems() => Rebuild();

    /// <summary>A feature has sold something from its card, which may be another one now, or none.</summary>
    public override void OnTopPanelRemoved()
    {
        if (areCardsStale && !IsClosing) Rebuild();
    }

    protected override Component Build()
    {
        areCardsStale = false;
        return showsAll ? Stall.Around(CloseSelf, AllItems().At(.5f, 1)) : Stall.Around(CloseSelf, stall.Keeper().At(0, 1, 8), FirstPage().At(1, 1, -16));
    }

    Component FirstPage()
    {
        var special = SpecialCards(narrowFrom: BundlesOnFirstPage + 1);
        Component[] upper = [.. special, .. Catalogue.GetFirstPageBundlesBasedOnUserValue(catalogue.Bundles, BundlesOnFirstPage - special.Length).Select(Card)];
        Component[] lower = catalogue.IsEmpty ? [Bubble(LocalizationTerms.Shop.Empty).Down(.5f)]
            : [.. Catalogue.GetFirstPageBundlesBasedOnUserValue(catalogue.Singles, SinglesOnFirstPage).Select(Card), More()];
        return Shelves.Alcove(FirstPageWidth, [upper, lower]);
    }

    Component AllItems()
    {
        Component[] large = [.. SpecialCards(narrowFrom: int.MaxValue), .. catalogue.Bundles.Select(Card)];
        var small = catalogue.Singles.Select(Card).ToList();
        if (small.Count > FeaturesCardAmongSingles)
            small.InsertRange(FeaturesCardAmongSingles, Sockets.CoinCards.GetAll().Select(card => card.Size(ShopItem_V2.SingleWidth, ShopItem_V2.Height)).ToArray());
        return Shelves.Alcove(AllItemsWidth, [.. large.Chunk(BundlesOnAShelf), .. Shelves.Evenly(small, SinglesOnAShelf)]);
    }

    Component[] SpecialCards(int narrowFrom)
    {
        Component[] cards = [.. Sockets.Cards.GetAll()];
        foreach (var card in cards) card.Size(cards.Length >= narrowFrom ? ShopItem_V2.NarrowWidth : ShopItem_V2.WideWidth, ShopItem_V2.Height);
        return cards;
    }

    Component Card(ShopItemModel_V2 product)
    {
        var card = product.isBundle ? ShopItem_Bundle.Make(product) : ShopItem_Single.Make(product);
        card.AddOnClickListener(PurchaseItem);
        return card;
    }

    /// <summary>It bears a mark while a feature's card waits behind it.</summary>
    Component More() => Layers(
        Icon("shop-bundle-5", 290).At(.5f, 0, 0, 10),
        Button(Text(LocalizationTerms.General.Popup.ShopBundlePopup.More).OneLine(), MoreButton, ButtonLook.Secondary).Size(272, 108).At(.5f, 1, 0, -4).Named("more"),
        Sockets.HasCoinCard.AnySaysYes() && catalogue.Singles.Count > FeaturesCardAmongSingles ? Layers(Icon("badge-red", 60), WhiteText("!", 42, ButtonLook.Danger.Outline)).At(1, 1, 10, -84) : null)
        .Size(ShopItem_V2.SingleWidth, ShopItem_V2.Height);

    public void PurchaseItem(ShopItemModel_V2 product)
    {
        Run.Note("Shop Item Clicked InPopup");
        AnalyticsSourceSinkPref.ItemType = AnalyticsSourceSink.ItemTypeShop;
        var purchase = product.ToPurchase(page);
        Checkout.Buy(purchase, sale =>
        {
            stall.Rejoice();
            Checkout.Thank(sale, product.Picture);
        }, error =>
        {
            ShopReports.Failed(purchase, error, tellsAdjust: true);
            Checkout.ShowFailure(error);
        });
    }

    protected override void Created() => Run.Get<OrderJournal>().SettledOne += Count;
    protected override void Destroyed()
    {
        Run.Get<OrderJournal>().SettledOne -= Count;
        FlurryAnalytics.ShopClose(Math.Floor(Clock.Real - openedAt));
    }

    void Count(Sale sale) => areCardsStale |= sale.Model.Seller != ShopSeller.Kind;
}
