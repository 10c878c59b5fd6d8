namespace Wemble.Shop;

/// <summary>
/// The list of purchases whose goods are in the current garden (the player's saved progress). It is saved with the garden. If the player
/// has to choose between two gardens, the chosen one gets the paid goods that only the other one had.
/// </summary>
static class PaidGoods
{
    /// <summary>SAVE: don't change the names or the key.</summary>
    /// <param name="Id">The id of the order.</param>
    /// <param name="At">When this garden got the goods.</param>
    sealed record Paid(string Id, DateTimeOffset At, PurchaseModel Model);

    const string Key = "paid_goods";
    const int MaxEntries = 50;

    static Prefs Prefs => Run.Current.Get<Prefs>();

    static List<Paid> InThisGarden => Read(Prefs.Encrypted.TextOrNull(Key));

    static List<Paid> Read(string? text)
    {
        if (text == null) return [];
        var entries = RemoteEntry.Parse<List<Paid>>(text);
        return entries?.FindAll(paid => paid is { Id: not null, Model.ProductId: not null }) ?? [];
    }

    /// <summary>Whether this garden already has the order's goods.</summary>
    public static bool Contains(Order order) => InThisGarden.Exists(own => own.Id == order.Id);

    public static void AddToList(Order order)
    {
        List<Paid> ownGoods = [.. InThisGarden, new(order.Id, Run.Current.Clock.Utc, order.Model)];
        Prefs.Encrypted.Set(Key, StoredJson.Write(ownGoods.TakeLast(MaxEntries)));
    }

    /// <summary>
    /// Finds the goods that the player has paid for in another garden and that the current garden lacks. Returns them as
    /// orders that can be settled without asking a store.
    /// </summary>
    /// <param name="otherGarden">The saved values of the other garden.</param>
    public static IEnumerable<Order> OnlyIn(IReadOnlyDictionary<string, string> otherGarden)
    {
        var ownGoods = InThisGarden;
        var ignoredUntil = DateTimeOffset.MinValue;
        if (ownGoods.Count >= MaxEntries)
        {
            // This garden's list is full, so older purchases may have been removed from it. Their goods aren't given a second time.
            var oldestInList = ownGoods[0];
            ignoredUntil = oldestInList.At;
        }

        return from paid in Read(otherGarden.GetValueOrDefault(Key))
               where paid.At > ignoredUntil && !ownGoods.Exists(own => own.Id == paid.Id)
               select new Order(paid.Model, Gateway: default, Token: "", Buyer: "") { Id = paid.Id, Stage = OrderStage.GiveGoodsAgain };
    }
}
