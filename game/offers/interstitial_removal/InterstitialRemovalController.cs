using Wemble.AdsAnalytics;
using Wemble.LiveOps;
using Wemble.Meta;
using Wemble.Shop;
using Wemble.Ui;

namespace Wemble.Offers;

/// <summary>
/// Sells the package that ends the adverts between levels. The purchase itself ends them, because players who have paid recently see no
/// such adverts.
/// </summary>
public sealed class InterstitialRemovalController
{
    // SAVE: don't change this name, because stored orders contain it.
    public const string Seller = "no-adverts";

    /// <summary>
    /// The package for the player's segment. It is inactive if there is none for this segment, or if the map hasn't been opened yet.
    /// </summary>
    public InterstitialRemovalConfig Model { get; private set; } = new();

    /// <summary>The level at which the dialog last greeted the player.</summary>
    internal int LastLevelShown { get; set; }

    /// <summary>For how many days after the purchase the player sees no adverts between levels.</summary>
    public static int AdvertFreeDays
    {
        get
        {
            var config = SegmentDeterminator.Config;
            return config.activeSegmentVersion == SegmentVersions.Version2
                ? config.segmentationConfigV2.purchaseHistoryBoundInDays
                : config.segmentationConfigV1.purchaseHistoryBoundInDays;
        }
    }

    static int Level => MainContainer.MetaInventory.LastLevel;

    /// <summary>Finds the package for the player's current segment.</summary>
    public void RefreshConfig()
    {
        const string Name = nameof(InterstitialRemovalTotalConfig);
        var builtIn = LocalizationUtil.LoadSingleConfig<InterstitialRemovalTotalConfig>("InterstitialRemoval", Name)!;
        var packages = builtIn.TryToGetConfigFromAbTestRepo().Configs;
        Model = packages.Find(package => package.segmentId == SegmentDeterminator.GetSegmentID()) ?? new();
    }

    public bool CanShow() => Model.isActive && Level >= Model.minLevel;

    public void OpenPopup()
    {
        if (CanShow()) MainContainer.PopupManager.ShowDialog<InterstitialRemovalPopup>(InterstitialRemovalPopup.Path);
    }

    /// <summary>Greets the player with the dialog at every level that is a multiple of the show rate.</summary>
    public void TryToRequestPopup()
    {
        if (!CanShow())
        {
            MetaPopupWrapper.RemoveRequestedPopup($"{PopupName.InterstitialRemovalPopup}");
            return;
        }
        if (Level == LastLevelShown) return;
        bool isGreetingLevel = Model.showRate != 0 && Level % Model.showRate == 0;
        if (!isGreetingLevel) return;
        MetaPopupWrapper.RequestToShowPopup(PopupName.InterstitialRemovalPopup);
        LastLevelShown = Level;
    }

    public PurchaseModel CreateOrder() => new(Model.sku, Model.price)
    {
        Goods = Model.rewards,
        Origin = PurchaseOriginType.InterstitialRemovalPackage,
        Seller = Seller,
    };

    public void Buy(Action<Sale> bought)
    {
        Checkout.Buy(CreateOrder(), bought, OnFailed);

        static void OnFailed(PurchaseError error)
        {
            Run.Current.Note("InterstitialRemoval: Purchase has failed.");
            Checkout.ShowFailure(error);
        }
    }

    /// <summary>Called after the purchase. Adverts between levels needn't be turned off: players who have paid recently see none.</summary>
    internal void Settle(Sale sale)
    {
        Run.Current.Note("InterstitialRemoval: Purchase has been successful.");
        GameAnalytics.SendPurchaseItem(sale.Model.PriceInToman, sale.Model.ProductId, "Interstitial", sale.IsFirst);
        AdjustPref.FirstPurchaseCoinSended = true;  // stores that the player has bought something
        // The purchase may have moved the player to another segment, with another package or none.
        SegmentDeterminator.DetermineSegmentId();
        RefreshConfig();
        MetaPopupWrapper.RemoveRequestedPopup($"{PopupName.InterstitialRemovalPopup}");
    }
}
