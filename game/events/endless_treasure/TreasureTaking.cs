using Wemble.AdsAnalytics;
using Wemble.Inventory;
using Wemble.LiveOps;
using Wemble.Shop;

namespace Wemble.Events;

/// <summary>Taking a card, free or paid: the chain moves on in the flush that owes its rewards.</summary>
static class TreasureTaking
{
    public const string Seller = "treasure";

    /// <summary>SAVE: stored with the order.</summary>
    sealed record Sold(long Period, int Index, string AdjustKey, string AdjustKeySecond);

    public static PurchaseModel OrderOf(Treasure card) => new(card.Sku, card.Price)
    {
        Goods = card.Rewards,
        Source = new(AnalyticsSourceSink.ItemTypeOtherShops, AnalyticsSourceSink.ItemPartEndlessTreasure),
        Origin = PurchaseOriginType.EndlessTreasure,
        Page = PurchasePageName.MetaSpecialIcon,
        Seller = Seller,
        Data = StoredJson.Write(new Sold(card.Period, card.Index, card.AdjustKey, card.AdjustKeySecond)),
    };

    public static Debt TakeFree(Treasure card)
    {
        var order = OrderOf(card);
        Taken(order, card.Period, card.Index);
        return MainContainer.OwedRewards.Owe(order.Source, order.Goods);
    }

    /// <summary>The sale of this card, if the store has confirmed it after the dialog had given up. Who takes it shows it.</summary>
    public static Sale? TakeLateSale(Treasure card) => MainContainer.PurchaseHandler is { LateSales: [_, ..] late } ? TakeOut(late, OrderOf(card)) : null;

    static Sale? TakeOut(List<Sale> sales, PurchaseModel order) =>
        sales.Find(sale => sale.Model.Seller == Seller && sale.Model.Data == order.Data) is { } found && sales.Remove(found) ? found : null;

    public static void Settle(Sale sale)
    {
        var sold = StoredJson.Read<Sold>(sale.Model.Data)!;
        SaleReports.Paid(sale, "Endless Treasure", sold.AdjustKey, sold.AdjustKeySecond);
        Taken(sale.Model, sold.Period, sold.Index);
    }

    /// <summary>A card of a period that has ended leaves the new chain as it is. The offers take note of a free card too.</summary>
    static void Taken(PurchaseModel order, long period, int index)
    {
        if (period == EndlessTreasurePrefs.PeriodStart) EndlessTreasurePrefs.TreasureIndex = Math.Max(EndlessTreasurePrefs.TreasureIndex, index + 1);
        SODatabase.NoteOfferBought(PackageValueUtil.FindPackageValue(order.PriceInToman), order.PriceInToman);
        EventSaleReports.Succeeded(order);
    }

    public static void Failed(PurchaseModel order, PurchaseError error)
    {
        EventSaleReports.Failed(order);
        if (error == PurchaseError.PurchaseFailed)
        {
            AdjustAnalytics.SendPurchaseFail();
            MetrixAnalytics.SendPurchaseFailed();
        }
        else SaleReports.NoteFailure(error);
        Checkout.ShowFailure(error);
    }
}
