namespace Wemble.Shop;

/// <summary>
/// What was paid for and is in this garden. The list travels with it: if the player keeps one of two gardens, the kept one gets the
/// goods that only the other had.
/// </summary>
static class PaidGoods
{
    /// <summary>SAVE: the names, and the key.</summary>
    /// <param name="Id">Of its order.</param>
    sealed record Paid(string Id, DateTimeOffset At, PurchaseModel Model);

    const string Key = "paid_goods";
    const int Remembered = 50;

    static Prefs Prefs => Run.Current.Get<Prefs>();

    static List<Paid> InThisGarden => Read(Prefs.Encrypted.TextOrNull(Key));

    static List<Paid> Read(string? text) => text == null ? [] : RemoteEntry.Parse<List<Paid>>(text)?.FindAll(paid => paid is { Id: not null, Model.ProductId: not null }) ?? [];

    /// <returns>False: this garden has got them already.</returns>
    public static bool Add(Order order)
    {
        var all = InThisGarden;
        if (all.Exists(paid => paid.Id == order.Id)) return false;
        all.Add(new(order.Id, Run.Current.Clock.Utc, order.Model));
        Prefs.Encrypted.Set(Key, StoredJson.Write(all.TakeLast(Remembered)));
        return true;
    }

    /// <summary>What the garden here lacks, as orders that no store is asked about.</summary>
    public static IEnumerable<Order> OnlyIn(IReadOnlyDictionary<string, string> otherGarden)
    {
        var here = InThisGarden;
        // Older ones may have left the list.
        var since = here.Count < Remembered ? default : here[0].At;
        return from paid in Read(otherGarden.GetValueOrDefault(Key))
               where paid.At > since && !here.Exists(known => known.Id == paid.Id)
               select new Order(paid.Model, default, "", "") { Id = paid.Id, Stage = OrderStage.Moved };
    }
}
