using Wemble.AdsAnalytics;
using Wemble.LiveOps;
using Wemble.Meta;
using Wemble.Shop;
using Wemble.Ui;

namespace Wemble.Offers;

/// <summary>The package that ends the adverts between levels. It needs no switch of its own: it makes the player a buyer, and buyers see none.</summary>
public sealed class InterstitialRemovalController
{
    public const string Seller = "no-adverts";  // SAVE: the kind of its orders

    /// <summary>Inactive until the map is first entered, and for a segment without an entry.</summary>
    public InterstitialRemovalConfig Model { get; private set; } = new();

    internal int LastLevelShown { get; set; }

    /// <summary>For so long a purchase keeps a player among the buyers.</summary>
    public static int Days => SegmentDeterminator.Config.activeSegmentVersion == SegmentVersions.Version2
        ? SegmentDeterminator.Config.segmentationConfigV2.purchaseHistoryBoundInDays : SegmentDeterminator.Config.segmentationConfigV1.purchaseHistoryBoundInDays;

    static int Level => MainContainer.MetaInventory.LastLevel;

    public void RefreshConfig() => Model = LocalizationUtil.LoadSingleConfig<InterstitialRemovalTotalConfig>("InterstitialRemoval", nameof(InterstitialRemovalTotalConfig))!
        .TryToGetConfigFromAbTestRepo().Configs.Find(entry => entry.segmentId == SegmentDeterminator.GetSegmentID()) ?? new();

    public bool CanShow() => Model.isActive && Level >= Model.minLevel;

    public void OpenPopup()
    {
        if (CanShow()) MainContainer.PopupManager.ShowDialog<InterstitialRemovalPopup>(InterstitialRemovalPopup.Path);
    }

    public void TryToRequestPopup()
    {
        if (!CanShow()) MetaPopupWrapper.RemoveRequestedPopup($"{PopupName.InterstitialRemovalPopup}");
        else if (Level != LastLevelShown && (Model.showRate == 0 ? Level : Level % Model.showRate) == 0)
        {
            MetaPopupWrapper.RequestToShowPopup(PopupName.InterstitialRemovalPopup);
            LastLevelShown = Level;
        }
    }

    public PurchaseModel Package => new(Model.sku, Model.price) { Goods = Model.rewards, Origin = PurchaseOriginType.InterstitialRemovalPackage, Seller = Seller };

    public void Buy(Action<Sale> bought) => Checkout.Buy(Package, bought, error =>
    {
        Run.Current.Note("InterstitialRemoval: Purchase has failed.");
        Checkout.ShowFailure(error);
    });

    internal void Settle(Sale sale)
    {
        Run.Current.Note("InterstitialRemoval: Purchase has been successful.");
        GameAnalytics.SendPurchaseItem(sale.Model.PriceInToman, sale.Model.ProductId, "Interstitial", sale.IsFirst);
        AdjustPref.FirstPurchaseCoinSended = true;
        SegmentDeterminator.DetermineSegmentId();
        RefreshConfig();
        MetaPopupWrapper.RemoveRequestedPopup($"{PopupName.InterstitialRemovalPopup}");
    }
}
