using Wemble.AdsAnalytics;
using Wemble.Inventory;
using Wemble.LiveOps;
using Wemble.Shop;

namespace Wemble.Events;

/// <summary>
/// Takes a free or a paid card. Saves at the same time that the card is taken and that the player is owed its rewards. So closing the game
/// loses nothing and gives nothing twice.
/// </summary>
static class TreasureTaking
{
    /// <summary>SAVE: stored orders contain this name, so that the right seller completes them.</summary>
    public const string Seller = "treasure";

    /// <summary>Says which card was ordered. Stored as JSON with the order. SAVE: don't change the names.</summary>
    /// <param name="Period">When the card's period began, in Unix seconds.</param>
    sealed record OrderData(long Period, int Index, string AdjustKey, string AdjustKeySecond);

    /// <summary>The order for a card. Free cards have one too, because their reports need it.</summary>
    public static PurchaseModel OrderOf(Treasure card) => new(card.Sku, card.Price)
    {
        Goods = card.Rewards,
        Source = new(AnalyticsSourceSink.ItemTypeOtherShops, AnalyticsSourceSink.ItemPartEndlessTreasure),
        Origin = PurchaseOriginType.EndlessTreasure,
        Page = PurchasePageName.MetaSpecialIcon,
        Seller = Seller,
        Data = StoredJson.Write(new OrderData(card.PeriodStart, card.Index, card.AdjustKey, card.AdjustKeySecond)),
    };

    public static Debt TakeFree(Treasure card)
    {
        var order = OrderOf(card);
        MarkAsTaken(order, card.PeriodStart, card.Index);
        return MainContainer.OwedRewards.Owe(order.Source, order.Goods);
    }

    /// <summary>
    /// Finds the sale of this card if the store has confirmed the payment late, when no dialog waited for it any more. Removes it from the
    /// unseen sales, because the caller shows it to the player.
    /// </summary>
    public static Sale? TakeUnseenSale(Treasure card)
    {
        var unseenSales = MainContainer.PurchaseHandler?.UnseenSales;
        if (unseenSales == null || unseenSales.Count == 0) return null;
        return RemoveSale(unseenSales, OrderOf(card).Data);
    }

    /// <returns>The removed sale. Null if there is none with this order data.</returns>
    static Sale? RemoveSale(List<Sale> sales, string orderData)
    {
        var found = sales.Find(sale => sale.Model.Seller == Seller && sale.Model.Data == orderData);
        if (found != null) sales.Remove(found);
        return found;
    }

    /// <summary>Called when the store has confirmed the payment for a card.</summary>
    public static void Settle(Sale sale)
    {
        var orderData = StoredJson.Read<OrderData>(sale.Model.Data)!;
        if (sale.Model.PriceInToman > 0) SaleReports.Paid(sale, "Endless Treasure", orderData.AdjustKey, orderData.AdjustKeySecond);
        else GameAnalytics.SendPurchaseItemNoneValue(sale.IsFirst);
        MarkAsTaken(sale.Model, orderData.Period, orderData.Index);
    }

    /// <summary>Saves that the player has taken this card, and reports it.</summary>
    static void MarkAsTaken(PurchaseModel order, long periodStart, int index)
    {
        // If the card belongs to an earlier period, the cards of the current one stay as they are.
        if (periodStart == EndlessTreasurePrefs.PeriodStart)
            EndlessTreasurePrefs.TreasureIndex = Math.Max(EndlessTreasurePrefs.TreasureIndex, index + 1);

        // Each card counts as a bought special offer, which may raise the player's buyer tier. Free cards count too, with a price of 0.
        SODatabase.NoteOfferBought(PackageValueUtil.FindPackageValue(order.PriceInToman), order.PriceInToman);
        EventSaleReports.Succeeded(order);
    }

    public static void ReportAndShowFailure(PurchaseModel order, PurchaseError error)
    {
        EventSaleReports.Failed(order);

        // Only failed payments are reported to these services. Other errors, such as a missing connection, are only logged.
        if (error == PurchaseError.PurchaseFailed)
        {
            AdjustAnalytics.SendPurchaseFail();
            MetrixAnalytics.SendPurchaseFailed();
        }
        else SaleReports.NoteFailure(error);
        Checkout.ShowFailure(error);
    }
}
