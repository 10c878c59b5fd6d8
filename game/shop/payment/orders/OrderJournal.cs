using Wemble.AdsAnalytics;
using Wemble.Inventory;
using Wemble.LiveOps;

namespace Wemble.Shop;

/// <summary>The open orders of all sellers. It outlives the erasing of the player's data: money may have been paid.</summary>
public sealed class OrderJournal
{
    // SAVE: the name of the journal.
    internal const string Key = "order_journal";

    const double ToldWithinSeconds = 5;
    const int ReceiptsRemembered = 50;

    /// <summary>A page may lie open in the browser for long. A store that is silent for so long will never speak.</summary>
    static readonly TimeSpan payableFor = TimeSpan.FromHours(12), silentFor = TimeSpan.FromDays(60);

    readonly Run run;
    readonly Prefs prefs;
    readonly StoredOrders stored;
    double settledAt;

    public OrderJournal(Run run)
    {
        (this.run, prefs) = (run, run.Get<Prefs>());
        stored = prefs.Encrypted.TextOrNull(Key) is { } text ? StoredOrders.Read(text) : new(StoredOrders.NewBuyer(), []);
        if (stored.Unreadable.Count > 0) run.Note($"error: {stored.Unreadable.Count} entries of the journal of orders can't be read.");
        Untold = [.. stored.Untold];
    }

    public IReadOnlyList<Order> Open => stored.Orders;
    public string Buyer => stored.Buyer;

    /// <summary>Products that were settled when the last run was about to end: it may not have come to tell the player. Who tells one takes it out.</summary>
    public List<string> Untold { get; }

    public event Action<Sale>? SettledOne;

    /// <summary>An order without a time, or from the future because the clock was set back, begins now.</summary>
    internal TimeSpan AgeOf(Order order)
    {
        if (order.Opened is { } opened && !Stored.IsInFuture(opened)) return run.Clock.Utc - opened;
        order.Opened = run.Clock.Utc;
        Keep();
        return default;
    }

    /// <summary>
    /// Its time is up, and as much again has passed since that was first seen: a wrong clock may have said so. With such a clock no store answers,
    /// and no page opens until the player has set it right.
    /// </summary>
    bool IsOver(Order order, TimeSpan time)
    {
        if (AgeOf(order) <= time) return false;
        if (order.SeemsOverSince is { } since && !Stored.IsInFuture(since)) return run.Clock.Utc - since >= time;
        order.SeemsOverSince = run.Clock.Utc;
        Keep();
        return false;
    }

    /// <returns>False: it is not on disk, and must not be paid for.</returns>
    internal async Task<bool> Write(Order order)
    {
        if (prefs.IsFailing) return false;
        order.Opened = run.Clock.Utc;
        stored.Orders.Add(order);
        if (await Flush()) return true;
        Drop(order);
        return false;
    }

    /// <summary>The order that was paid by a receipt whose store names only the product. Null: its goods are given.</summary>
    internal Order? OwnerOf(PaymentMethods gateway, string productId, string receipt) =>
        stored.UsedReceipts.Contains(receipt) ? null
        : stored.Orders.Find(order => order.Receipt?.PurchaseToken == receipt)
        ?? stored.Orders.FindLast(order => order.Gateway == gateway && order.Receipt == null && order.Model.ProductId == productId);

    internal Order? Named(PaymentMethods gateway, string token) => stored.Orders.Find(order => order.Gateway == gateway && order.Token == token);

    /// <summary>Whatever a store says of an order, and whenever, changes it here alone.</summary>
    internal void Hear(Order order, PurchaseResult word)
    {
        var (state, receipt) = word;
        if (receipt != null && IsAnothers(order, receipt.PurchaseToken)) (state, receipt) = (OrderState.Closed, null);
        else if (receipt != null && state == OrderState.Consumed) state = OrderState.Paid;  // nobody has verified it yet
        if (!stored.Orders.Contains(order))
        {
            if (receipt == null) return;
            stored.Orders.Add(order);
        }
        order.Receipt ??= receipt;
        if (After(order, state) is { } stage) order.Stage = stage;
        else stored.Orders.Remove(order);
        Keep();
    }

    /// <summary>A store may tell of one payment twice, or can't tell two orders apart.</summary>
    bool IsAnothers(Order order, string receipt) =>
        stored.UsedReceipts.Contains(receipt) || stored.Orders.Exists(other => other.Id != order.Id && other.Receipt?.PurchaseToken == receipt);

    /// <summary>Null: it is over. Silence says nothing, and what is paid ends unpaid only when its store has long given it back.</summary>
    OrderStage? After(Order order, OrderState word) => (order.Stage, word) switch
    {
        (OrderStage.Consumed or OrderStage.Moved, _) => order.Stage,
        (_, OrderState.Consumed) => OrderStage.Consumed,
        (OrderStage.Paid, OrderState.Closed) => IsOver(order, silentFor) ? null : OrderStage.Paid,
        (OrderStage.Paid, _) or (_, OrderState.Paid) => OrderStage.Paid,
        (_, OrderState.Closed) => null,
        (_, OrderState.Unpaid) => IsOver(order, payableFor) ? null : OrderStage.Left,
        (var stage, _) => IsOver(order, silentFor) ? null : stage,
    };

    /// <summary>A page says that it was paid when nobody waits for that any more, and not which one it is.</summary>
    internal void Doubt(PaymentMethods gateway)
    {
        foreach (var order in stored.Orders.Where(order => order.Gateway == gateway && order.Stage <= OrderStage.Left)) (order.Stage, order.Opened) = (OrderStage.Asked, run.Clock.Utc);
        Keep();
    }

    internal bool Drop(Order order)
    {
        if (!stored.Orders.Remove(order)) return false;
        Keep();
        return true;
    }

    /// <summary>Some seconds after a sale, the player has seen it.</summary>
    internal void ForgetTold()
    {
        if (stored.Untold.Count == Untold.Count || run.Clock.Real - settledAt < ToldWithinSeconds) return;
        stored.Untold.Clear();
        stored.Untold.AddRange(Untold);
        Keep();
    }

    /// <summary>The one place where goods are handed over: all in one frame, and so in one flush. Null: they are not the player's, or were handed over before.</summary>
    internal Sale? Settle(Order order)
    {
        if (order.Stage < OrderStage.Consumed || !Drop(order) || !PaidGoods.Add(order)) return null;
        var model = order.Model;
        stored.Untold.Add(model.ProductId);
        if (order.Receipt is { } receipt) stored.UsedReceipts.Add(receipt.PurchaseToken);
        if (stored.UsedReceipts.Count > ReceiptsRemembered) stored.UsedReceipts.RemoveAt(0);
        settledAt = run.Clock.Real;
        Keep();
        foreach (var unknown in model.Goods.Where(goods => !CanBeGiven(goods))) run.Note($"error: '{model.ProductId}' holds {unknown}, which can't be given.");
        var sale = new Sale(model, run.Get<OwedRewards>().Owe(model.Source, model.Goods), IsFirst: !AdjustPref.FirstPurchaseCoinSended) { Order = order };
        LastPurchase.SetCurrentSkuBought(model.ProductId);
        if (model.Origin is { } origin) PurchaseDataManager.RecordPurchase(origin, model.ProductId, model.PriceInToman);
        var reports = run.Get<EventJournal>();
        reports.IsSilent = order.Stage == OrderStage.Moved;  // all was told when the money came
        try { run.Get<ShopSockets>().Sellers.InOrder.FirstOrDefault(seller => seller.Kind == model.Seller)?.Settle(sale); }
        catch (Exception e) { run.Report(e, $"settling '{model.ProductId}'"); }
        finally { reports.IsSilent = false; }
        SettledOne?.Invoke(sale);
        return sale;
    }

    /// <summary>
    /// The garden that got these goods ends here. If it is saved they are in it. If not, they have gone before the player saw what they had paid for:
    /// their orders are open again, and the next garden gets them.
    /// </summary>
    internal void EndGarden(bool isSaved, IEnumerable<Sale> unseen)
    {
        Untold.Clear();
        stored.Untold.Clear();
        if (!isSaved) stored.Orders.AddRange(unseen.Select(sale => sale.Order).OfType<Order>().Select(order => order with { Stage = OrderStage.Moved }));
        Keep();
    }

    /// <summary>The player keeps the garden that is here now, and not that one: what they have paid for there is on its way to this one.</summary>
    internal void TakeOver(IReadOnlyDictionary<string, string> otherGarden)
    {
        stored.Orders.AddRange(PaidGoods.OnlyIn(otherGarden));
        Keep();
    }

    static bool CanBeGiven(RewardItem goods) => goods.IsStock || goods.Type is RewardType.None or RewardType.CollectableCurrency or RewardType.Cosmetic;

    /// <summary>With a copy: a damaged save must not take away what was paid for.</summary>
    void Keep()
    {
        string text = StoredJson.Write(stored);
        if (text == prefs.Encrypted.Text(Key)) return;
        prefs.Encrypted.Set(Key, text);
        prefs.SaveWithCopy();
    }

    /// <returns>False: it isn't on disk, and the next step must not be made.</returns>
    internal async Task<bool> Flush()
    {
        Keep();
        try { await prefs.Flush(); }
        catch (Exception e)
        {
            run.Note($"The order can't be saved: {e.Message}");
            return false;
        }
        return true;
    }
}
