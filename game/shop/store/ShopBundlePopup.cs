using Wemble.AdsAnalytics;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Shop;

/// <summary>
/// The shop. Its first page shows a few products that are chosen for the player. The button "More" leads to all products.
/// </summary>
public sealed class ShopBundlePopup : BasePopup
{
    public const string Path = "popups/shop-bundle";

    const int BundlesOnFirstPage = 2, SinglesOnFirstPage = 3, BundlesOnAShelf = 3, SinglesOnAShelf = 6;

    /// <summary>How many coin packs stand before the features' small cards, on the page with all products.</summary>
    const int SinglesBeforeCoinCards = 3;

    const float FirstPageWidth = 1332, AllItemsWidth = 1950;

    readonly Catalogue catalogue = Catalogue.LoadCurrent();
    readonly Stall stall = new();
    PurchasePageName openedFrom;
    bool showsAllItems;

    /// <summary>Whether a feature has sold something, so that its card may have changed.</summary>
    bool areCardsOutdated;
    double openedAt;

    ShopSockets Sockets => Run.Get<ShopSockets>();

    /// <summary>The features' small cards stand between coin packs, so they are only shown if there are enough packs.</summary>
    bool HasPlaceForCoinCards => catalogue.Singles.Count > SinglesBeforeCoinCards;

    /// <summary>Checks which shop the server has chosen, and opens it: this one or the older <see cref="ShopPopup"/>.</summary>
    public static void ShowWithChecked(Action? onFinished, PurchasePageName purchasePageName)
    {
        var popups = MainContainer.PopupManager;
        BasePopup shop = GameConfigRepository.IsShopVersion1
            ? popups.ShowDialog<ShopPopup>(ShopPopup.Path)
            : popups.ShowDialog<ShopBundlePopup>(Path);
        shop.OnClose = onFinished;
        (shop as ShopBundlePopup)?.SetPurchaseLocation(purchasePageName);
    }

    /// <summary>Stores where the shop was opened from. Call it right after opening the shop, because Started() reports it.</summary>
    public void SetPurchaseLocation(PurchasePageName from) => openedFrom = from;

    protected override void Created() => Run.Get<OrderJournal>().OrderSettled += OnOrderSettled;

    protected override void Started()
    {
        openedAt = Clock.Real;
        ShopReports.Opened(openedFrom);
        Sockets.Opened.CallAll();
    }

    protected override void Destroyed()
    {
        Run.Get<OrderJournal>().OrderSettled -= OnOrderSettled;
        FlurryAnalytics.ShopClose(Math.Floor(Clock.Real - openedAt));
    }

    public void MoreButton()
    {
        showsAllItems = true;
        FlurryAnalytics.ShopClickedOnMore();
        Rebuild();
    }

    /// <summary>Builds all cards again, also those of the features, and lets them drop onto their shelves.</summary>
    public void StartReAnimatingAllItems() => Rebuild();

    void OnOrderSettled(Sale sale)
    {
        bool wasSoldByFeature = sale.Model.Seller != ShopSeller.Kind;
        if (wasSoldByFeature) areCardsOutdated = true;
    }

    /// <summary>Updates the features' cards when the dialog above the shop has closed.</summary>
    public override void OnTopPanelRemoved()
    {
        if (areCardsOutdated && !IsClosing) Rebuild();
    }

    protected override Component Build()
    {
        areCardsOutdated = false;
        if (showsAllItems) return Stall.Screen(CloseSelf, AllItems().At(.5f, 1));
        return Stall.Screen(CloseSelf, stall.ShopkeeperAtCounter().At(0, 1, 8), FirstPage().At(1, 1, -16));
    }

    Component FirstPage()
    {
        // The features' cards come first. Bundles fill the rest of the upper shelf.
        var featureCards = FeatureCards(maxWideCards: BundlesOnFirstPage);
        var bundles = Catalogue.GetFirstPageBundlesBasedOnUserValue(catalogue.Bundles, BundlesOnFirstPage - featureCards.Length);
        Component[] upperShelf = [.. featureCards, .. bundles.Select(Card)];
        Component[] lowerShelf = catalogue.IsEmpty
            ? [Bubble(LocalizationTerms.Shop.Empty).AlignVertically(.5f)]
            : [.. Catalogue.GetFirstPageBundlesBasedOnUserValue(catalogue.Singles, SinglesOnFirstPage).Select(Card), MoreCard()];
        return Shelves.Alcove(FirstPageWidth, [upperShelf, lowerShelf]);
    }

    Component AllItems()
    {
        Component[] largeCards = [.. FeatureCards(maxWideCards: int.MaxValue), .. catalogue.Bundles.Select(Card)];
        var smallCards = catalogue.Singles.Select(Card).ToList();
        if (HasPlaceForCoinCards)
        {
            var coinCards = Sockets.CoinCards.GetAll().Select(card => card.Size(ShopItem_V2.SingleWidth, ShopItem_V2.Height));
            smallCards.InsertRange(SinglesBeforeCoinCards, coinCards.ToArray());
        }
        return Shelves.Alcove(AllItemsWidth, [.. largeCards.Chunk(BundlesOnAShelf), .. Shelves.SplitEvenly(smallCards, SinglesOnAShelf)]);
    }

    /// <summary>Makes the cards of other features, such as the season pass.</summary>
    /// <param name="maxWideCards">If there are more cards than this, all are made narrow, so that they fit on one shelf.</param>
    Component[] FeatureCards(int maxWideCards)
    {
        Component[] cards = [.. Sockets.Cards.GetAll()];
        float width = cards.Length > maxWideCards ? ShopItem_V2.NarrowWidth : ShopItem_V2.WideWidth;
        foreach (var card in cards) card.Size(width, ShopItem_V2.Height);
        return cards;
    }

    Component Card(ShopItemModel_V2 product)
    {
        var card = product.isBundle ? ShopItem_Bundle.Make(product) : ShopItem_Single.Make(product);
        card.AddOnClickListener(PurchaseItem);
        return card;
    }

    /// <summary>Makes the card that leads to all products. It has a red badge if a feature's card is waiting there.</summary>
    Component MoreCard() => Layers(
        Icon("shop-bundle-5", 290).At(.5f, 0, 0, 10),
        Button(Text(LocalizationTerms.General.Popup.ShopBundlePopup.More).OneLine(), MoreButton, ButtonLook.Secondary)
            .Size(272, 108).At(.5f, 1, 0, -4).Named("more"),
        Sockets.HasCoinCard.AnySaysYes() && HasPlaceForCoinCards
            ? Layers(Icon("badge-red", 60), WhiteText("!", 42, ButtonLook.Danger.Outline)).At(1, 1, 10, -84)
            : null)
        .Size(ShopItem_V2.SingleWidth, ShopItem_V2.Height);

    public void PurchaseItem(ShopItemModel_V2 product)
    {
        Run.Note("Shop Item Clicked InPopup");
        AnalyticsSourceSinkPref.ItemType = AnalyticsSourceSink.ItemTypeShop;  // ToPurchase() stores it as the goods' source, for reports
        var purchase = product.ToPurchase(openedFrom);
        Checkout.Buy(purchase, OnBought, OnFailed);

        void OnBought(Sale sale)
        {
            stall.PlaySaleAnimations();
            Checkout.ShowSuccess(sale, product.Picture);
        }

        void OnFailed(PurchaseError error)
        {
            ShopReports.Failed(purchase, error, alsoSendsGeneralFailEvent: true);
            Checkout.ShowFailure(error);
        }
    }
}
