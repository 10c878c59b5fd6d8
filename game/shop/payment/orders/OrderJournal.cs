using Wemble.Inventory;
using Wemble.LiveOps;

namespace Wemble.Shop;

/// <summary>
/// Stores the open orders of all sellers, and settles those whose payment is final: the order is closed, and the game owes the player its
/// goods. The journal is kept when the player's garden is erased, because the player may have paid for an open order.
/// </summary>
public sealed class OrderJournal
{
    // SAVE: don't change this key.
    internal const string Key = "order_journal";

    /// <summary>This long after a sale, the player has surely seen that it succeeded.</summary>
    const double SecondsUntilSeen = 5;

    const int MaxUsedReceipts = 50;

    /// <summary>How long an unpaid order is kept. Its payment page may stay open in the browser for hours.</summary>
    static readonly TimeSpan unpaidOrderLifetime = TimeSpan.FromHours(12);

    /// <summary>
    /// How long an order is kept if its store doesn't answer, or doesn't consume the payment. After that no answer is expected.
    /// </summary>
    static readonly TimeSpan unansweredOrderLifetime = TimeSpan.FromDays(60);

    readonly Run run;
    readonly Prefs prefs;
    readonly StoredOrders stored;
    double lastSettledAt;

    public OrderJournal(Run run)
    {
        this.run = run;
        prefs = run.Get<Prefs>();
        string? text = prefs.Encrypted.TextOrNull(Key);
        stored = text == null ? new(StoredOrders.NewBuyerId(), Orders: []) : StoredOrders.Read(text);
        if (stored.Unreadable.Count > 0) run.Note($"error: {stored.Unreadable.Count} entries of the journal of orders can't be read.");

        UnseenProductsOfLastRun = [.. stored.UnseenProducts];  // a copy, because this run adds its own products to the stored list
    }

    public IReadOnlyList<Order> OpenOrders => stored.Orders;

    /// <summary>Identifies the player at stores that know no order tokens.</summary>
    public string Buyer => stored.Buyer;

    /// <summary>
    /// Products that were settled just before the last run ended, so that the player may not have seen it. Whoever tells the player about
    /// one must remove it from this list.
    /// </summary>
    public List<string> UnseenProductsOfLastRun { get; }

    public event Action<Sale>? OrderSettled;

    /// <returns>False if the order couldn't be saved. Then the player must not pay for it.</returns>
    internal async Task<bool> Add(Order order)
    {
        if (prefs.IsFailing) return false;
        order.Opened = run.Clock.Utc;
        stored.Orders.Add(order);
        if (await Flush()) return true;
        Drop(order);
        return false;
    }

    /// <summary>Finds the order that a receipt belongs to. For stores whose receipts name only the product.</summary>
    /// <returns>Null if there is none, or if its goods were already given.</returns>
    internal Order? FindByReceipt(PaymentMethods gateway, string productId, string receipt)
    {
        if (stored.UsedReceipts.Contains(receipt)) return null;
        return stored.Orders.Find(order => order.Receipt?.PurchaseToken == receipt)
            ?? stored.Orders.FindLast(order => order.Gateway == gateway && order.Receipt == null && order.Model.ProductId == productId);
    }

    internal Order? FindByToken(PaymentMethods gateway, string token) =>
        stored.Orders.Find(order => order.Gateway == gateway && order.Token == token);

    /// <summary>
    /// Updates an order after its store has replied. The reply may come at any time, and also after the order has left the journal. Only
    /// this method moves an order to its next stage.
    /// </summary>
    internal void ApplyReply(Order order, PurchaseResult reply)
    {
        var (status, receipt) = CheckReceipt(order, reply);
        if (!stored.Orders.Contains(order))
        {
            if (receipt == null) return;
            stored.Orders.Add(order);  // the player has paid after all
        }
        order.Receipt ??= receipt;
        var nextStage = StageAfter(order, status);
        if (nextStage == null) stored.Orders.Remove(order);
        else order.Stage = nextStage.Value;
        Save();
    }

    /// <summary>Corrects a reply whose receipt belongs to another order or must still be verified.</summary>
    PurchaseResult CheckReceipt(Order order, PurchaseResult reply)
    {
        if (reply.Receipt == null) return reply;
        if (IsReceiptOfOtherOrder(order, reply.Receipt.PurchaseToken)) return new(PaymentStatus.Invalid);

        // With "Consumed", the game would give the goods without verifying the receipt.
        if (reply.Status == PaymentStatus.Consumed) return reply with { Status = PaymentStatus.Paid };
        return reply;
    }

    /// <summary>A store may report one payment twice, or mix up two orders.</summary>
    bool IsReceiptOfOtherOrder(Order order, string receipt) =>
        stored.UsedReceipts.Contains(receipt)
        || stored.Orders.Exists(other => other.Id != order.Id && other.Receipt?.PurchaseToken == receipt);

    /// <returns>The order's next stage. Null if the order has ended without goods.</returns>
    OrderStage? StageAfter(Order order, PaymentStatus status) => (order.Stage, status) switch
    {
        (OrderStage.Consumed or OrderStage.GiveGoodsAgain, _) => order.Stage,
        (_, PaymentStatus.Consumed) => OrderStage.Consumed,
        // A paid order is kept until its store has surely refunded the payment.
        (OrderStage.Paid, PaymentStatus.Invalid) => IsOver(order, unansweredOrderLifetime) ? null : OrderStage.Paid,
        (OrderStage.Paid, _) or (_, PaymentStatus.Paid) => OrderStage.Paid,
        (_, PaymentStatus.Invalid) => null,
        (_, PaymentStatus.Unpaid) => IsOver(order, unpaidOrderLifetime) ? null : OrderStage.Unpaid,
        // The store didn't answer.
        (var stage, _) => IsOver(order, unansweredOrderLifetime) ? null : stage,
    };

    /// <summary>
    /// Whether an order's lifetime has ended. The player's clock may be wrong, so an order that seems too old is only marked at first. It
    /// is over when its lifetime has passed once more. While the clock is wrong, no store answers and no payment page opens, so the order
    /// can't be paid in that time.
    /// </summary>
    bool IsOver(Order order, TimeSpan lifetime)
    {
        if (AgeOf(order) <= lifetime) return false;
        if (order.SeemsOverSince is { } since && !Stored.IsInFuture(since)) return run.Clock.Utc - since >= lifetime;
        order.SeemsOverSince = run.Clock.Utc;
        Save();
        return false;
    }

    /// <summary>
    /// How long ago the order was created. If the order has no time, or a time in the future because the clock was set back, the current
    /// time is stored as the time of its creation.
    /// </summary>
    internal TimeSpan AgeOf(Order order)
    {
        if (order.Opened is { } opened && !Stored.IsInFuture(opened)) return run.Clock.Utc - opened;
        order.Opened = run.Clock.Utc;
        Save();
        return default;
    }

    /// <summary>
    /// Called when the payment page reports a payment, but doesn't say for which order. It may be any of the unpaid orders.
    /// </summary>
    internal void MarkUnpaidOrdersAsMaybePaid(PaymentMethods gateway)
    {
        foreach (var order in stored.Orders.Where(order => order.Gateway == gateway && order.Stage < OrderStage.Paid))
        {
            order.Stage = OrderStage.PaymentUnknown;
            order.Opened = run.Clock.Utc;  // from now on, the shop doesn't sell the same product again for some minutes
        }
        Save();
    }

    /// <returns>False if the order wasn't in the journal.</returns>
    internal bool Drop(Order order)
    {
        if (!stored.Orders.Remove(order)) return false;
        Save();
        return true;
    }

    /// <summary>Closes an order whose payment is consumed. From now on, the game owes the player the goods.</summary>
    /// <returns>Null if the payment isn't consumed, or if the player already has the goods.</returns>
    internal Sale? TrySettle(Order order)
    {
        if (order.Stage < OrderStage.Consumed) return null;

        bool wasOpen = Drop(order);
        if (!wasOpen) return null;  // the order has been settled before
        if (PaidGoods.Contains(order)) return null;  // the player has loaded a saved game that already has the goods
        PaidGoods.AddToList(order);
        SaveReceiptAndUnseenProduct(order);

        var sale = OweGoods(order);
        var model = order.Model;
        LastPurchase.SetCurrentSkuBought(model.ProductId);
        if (model.Origin is { } origin) PurchaseDataManager.RecordPurchase(origin, model.ProductId, model.PriceInToman);

        // The seller is the feature that sold the product. A season pass, for example, now opens its golden track.
        CallSeller(sale);
        OrderSettled?.Invoke(sale);
        return sale;
    }

    void SaveReceiptAndUnseenProduct(Order order)
    {
        // If the game is killed before ForgetSeenProducts removes this product, the next run tells the player about it.
        stored.UnseenProducts.Add(order.Model.ProductId);
        lastSettledAt = run.Clock.Real;  // ForgetSeenProducts waits a few seconds after this time, until the player has seen the sale

        if (order.Receipt is { } receipt) stored.UsedReceipts.Add(receipt.PurchaseToken);
        if (stored.UsedReceipts.Count > MaxUsedReceipts) stored.UsedReceipts.RemoveAt(0);
        Save();
    }

    Sale OweGoods(Order order)
    {
        var model = order.Model;
        foreach (var unknown in model.Goods.Where(goods => !CanBeGiven(goods)))
            run.Note($"error: '{model.ProductId}' holds {unknown}, which can't be given.");
        var owedGoods = run.Get<OwedRewards>().Owe(model.Source, model.Goods);  // leaves out goods that can't be given
        bool hasPaidBefore = SODatabase.IsPlayerConverted();
        return new(model, owedGoods, IsFirst: !hasPaidBefore) { Order = order };
    }

    static bool CanBeGiven(RewardItem goods) =>
        goods.GoesToStock || goods.Type is RewardType.None or RewardType.CollectableCurrency or RewardType.Cosmetic;

    void CallSeller(Sale sale)
    {
        // The seller also reports the purchase. If the player only gets lost goods again, the purchase has been reported before.
        bool isAlreadyReported = sale.Order?.Stage == OrderStage.GiveGoodsAgain;
        var reports = run.Get<EventJournal>();
        reports.IsSilent = isAlreadyReported;
        try
        {
            var sellers = run.Get<ShopSockets>().Sellers.InOrder;
            var sellerOfProduct = sellers.FirstOrDefault(seller => seller.Kind == sale.Model.Seller);
            sellerOfProduct?.Settle(sale);
        }
        catch (Exception e) { run.Report(e, $"settling '{sale.Model.ProductId}'"); }
        finally { reports.IsSilent = false; }
    }

    /// <summary>
    /// Called while no sale is waiting to be shown. Removes the products that were settled in this run from the save, but not in the first
    /// seconds after a sale.
    /// </summary>
    internal void ForgetSeenProducts()
    {
        if (stored.UnseenProducts.Count == UnseenProductsOfLastRun.Count) return;  // nothing to remove
        if (run.Clock.Real - lastSettledAt < SecondsUntilSeen) return;
        stored.UnseenProducts.Clear();
        stored.UnseenProducts.AddRange(UnseenProductsOfLastRun);
        Save();
    }

    /// <summary>Called before the current garden (the player's progress) is erased.</summary>
    /// <param name="salesToGiveAgain">The player gets the goods of these sales again in the next garden.</param>
    internal void PrepareNextGarden(IEnumerable<Sale> salesToGiveAgain)
    {
        // The next run must not tell the player about products of the erased garden.
        UnseenProductsOfLastRun.Clear();
        stored.UnseenProducts.Clear();

        var orders = salesToGiveAgain.Select(sale => sale.Order).OfType<Order>();  // a sale without payment has no order
        stored.Orders.AddRange(orders.Select(order => order with { Stage = OrderStage.GiveGoodsAgain }));
        Save();
    }

    /// <summary>
    /// Called when the player has chosen the current garden and given up another one. Goods that were paid for in the other garden become
    /// open orders here, so that the player gets them.
    /// </summary>
    internal void ReopenPaidOrdersOf(IReadOnlyDictionary<string, string> otherGarden)
    {
        stored.Orders.AddRange(PaidGoods.OnlyIn(otherGarden));
        Save();
    }

    /// <summary>
    /// Saves the journal if it has changed, with a backup copy: a damaged save must not cost the player what was paid for.
    /// </summary>
    void Save()
    {
        string text = StoredJson.Write(stored);
        if (text == prefs.Encrypted.Text(Key)) return;
        prefs.Encrypted.Set(Key, text);
        prefs.SaveWithCopy();
    }

    /// <summary>Waits until the journal is on the disk.</summary>
    /// <returns>False if it couldn't be written. Then the purchase must not go on.</returns>
    internal async Task<bool> Flush()
    {
        Save();
        try { await prefs.Flush(); }
        catch (Exception e)
        {
            run.Note($"The order can't be saved: {e.Message}");
            return false;
        }
        return true;
    }
}
