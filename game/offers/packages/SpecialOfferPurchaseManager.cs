using Wemble.AdsAnalytics;
using Wemble.Inventory;
using Wemble.LiveOps;
using Wemble.Shop;

namespace Wemble.Offers;

/// <summary>Sells an offer's model, and keeps the books of a buyer when it is settled.</summary>
static class SpecialOfferPurchaseManager
{
    public static void Buy(SpecialOffer offer, Deal deal) => Checkout.Buy(PurchaseOf(offer, deal), Give, error =>
    {
        OfferReports.Failed(deal.Model, deal.Model.finalPrice, error);
        AdjustAnalytics.SendPurchaseFail();
        Checkout.ShowFailure(error);
    });

    public static PurchaseModel PurchaseOf(SpecialOffer offer, Deal deal) => PurchaseOf(deal.Model) with { Seller = offer.Seller, Data = StoredJson.Write(deal) };

    /// <param name="part">What the reports call this kind of offer.</param>
    public static PurchaseModel PurchaseOf(SOModel model, string part = AnalyticsSourceSink.ItemPartDynamic) => new(model.marketSku, (int)model.finalPrice)
    {
        Goods = model.Goods(), Page = PurchasePageName.MetaSpecialIcon,
        Source = new(AnalyticsSourceSink.ItemTypeOtherShops, AnalyticsSourceSink.ItemPartSpecialOffer, part, model.marketSku),
    };

    /// <summary>Its goods are owed as if it had been paid for.</summary>
    public static Sale WithoutPayment(PurchaseModel purchase) =>
        new(purchase, Run.Current.Get<OwedRewards>().Owe(purchase.Source, purchase.Goods), IsFirst: !SODatabase.IsPlayerConverted());

    /// <summary>The history of purchases has the price before the discount.</summary>
    public static void Record(SOModel model)
    {
        PurchaseDataManager.RecordPurchase(PurchaseOriginType.SpecialOffer, model.marketSku, (int)model.price);
        Run.Current.Note("consume success: ");
    }

    public static void PurchaseSuccess(Sale sale, SOModel model)
    {
        NoteBuyer(model);
        OfferReports.PackageSold(sale, model);
    }

    public static void NoteBuyer(SOModel model) => SODatabase.NoteOfferBought(model.packageValue, (int)model.finalPrice);

    public static void Give(Sale sale)
    {
        MainContainer.PopupManager.RemoveAllDialogs();
        Checkout.ShowGift(sale);
    }
}
