using Wemble.AdsAnalytics;
using Wemble.Inventory;
using Wemble.LiveOps;
using Wemble.Shop;

namespace Wemble.Offers;

/// <summary>Sells the packages, and stores and reports what was bought.</summary>
static class SpecialOfferPurchaseManager
{
    public static void Buy(SpecialOffer offer, Deal deal)
    {
        Checkout.Buy(PurchaseOf(offer, deal), ShowGift, OnFailed);

        void OnFailed(PurchaseError error)
        {
            OfferReports.ReportFailure(deal.Model, deal.Model.finalPrice, error);
            AdjustAnalytics.SendPurchaseFail();
            Checkout.ShowFailure(error);
        }
    }

    public static PurchaseModel PurchaseOf(SpecialOffer offer, Deal deal) =>
        PurchaseOf(deal.Model) with { Seller = offer.Seller, Data = StoredJson.Write(deal) };

    /// <param name="part">The name of this kind of offer in the reports.</param>
    public static PurchaseModel PurchaseOf(SOModel model, string part = AnalyticsSourceSink.ItemPartDynamic) =>
        new(model.marketSku, (int)model.finalPrice)
        {
            Goods = model.Goods(),
            Page = PurchasePageName.MetaSpecialIcon,
            Source = new(AnalyticsSourceSink.ItemTypeOtherShops, AnalyticsSourceSink.ItemPartSpecialOffer, part, model.marketSku),
        };

    /// <summary>Makes a sale for which the player doesn't pay.</summary>
    public static Sale CreateFreeSale(PurchaseModel purchase)
    {
        var debt = Run.Current.Get<OwedRewards>().Owe(purchase.Source, purchase.Goods);
        return new(purchase, debt, IsFirst: !SODatabase.IsPlayerConverted());
    }

    /// <summary>Adds the purchase to the player's purchase history, with the price before the discount.</summary>
    public static void AddToPurchaseHistory(SOModel model)
    {
        PurchaseDataManager.RecordPurchase(PurchaseOriginType.SpecialOffer, model.marketSku, (int)model.price);
        Run.Current.Note(SaleReports.SuccessLogLine);
    }

    public static void PurchaseSuccess(Sale sale, SOModel model)
    {
        UpdateBuyerData(model);
        OfferReports.PackageSold(sale, model);
    }

    /// <summary>Updates the player's buyer tier, last purchase and paid amount. The next offers depend on them.</summary>
    public static void UpdateBuyerData(SOModel model) => SODatabase.NoteOfferBought(model.packageValue, (int)model.finalPrice);

    public static void ShowGift(Sale sale)
    {
        MainContainer.PopupManager.RemoveAllDialogs();
        Checkout.ShowGift(sale);
    }
}
