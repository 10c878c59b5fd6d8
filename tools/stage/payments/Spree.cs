using Wemble.DevTools;
using Wemble.LocalServices;
using Wemble.Shop;

namespace Wemble.Stage;

/// <summary>
/// A player buys at random from all sellers, also several things at once or the same thing again. Meanwhile the store is unreliable, the
/// player answers payment windows late, weeks pass and the game is killed. In the end, the store must have consumed every payment, and the
/// player must have received everything.
/// </summary>
sealed class Spree : IDisposable
{
    const int ActionCount = 80;

    // The number of sales of each product, and the coins that the player must have. They are in the player's own save: if a kill undoes a
    // sale that isn't saved yet, it also undoes these.
    const string SalesKey = "witness_sale ", ExpectedCoinsKey = "witness_coins";

    readonly PaymentMethods[] gateways;
    readonly bool canAskAboutOrders;
    readonly Random chance;
    readonly PayingGame game;
    readonly SpreeResult result;
    readonly List<MoodyStore> stores = [];

    /// <summary>The addresses of the payment pages that the player hasn't answered yet.</summary>
    readonly List<string> openPages = [];

    string? lastSeenPage;

    /// <summary>The seller from which the player has bought last.</summary>
    string? lastSeller;

    /// <summary>Updated in each frame while an order is open. <see cref="CheckSale"/> compares it with what the player has then.</summary>
    Holdings holdingsBeforeSale = null!;

    Spree(PaymentMethods[] gateways, bool canAskAboutOrders, int seed)
    {
        this.gateways = gateways;
        this.canAskAboutOrders = canAskAboutOrders;
        result = new(seed);
        chance = new(seed);
        game = new(gateways[0], canAskAboutOrders, OnGameStarted, gateways[1..]) { UsesTheBrowser = false };
    }

    Run Run => game.Run;
    static PurchaseHandler Handler => MainContainer.PurchaseHandler!;

    /// <summary>The player's coins, with those that the game still owes to the player and would pay at its next start.</summary>
    static int AllCoins => Belongings.AtNextStart.Coins;

    void Note(string line) => result.Story.Add($"{Run.Clock.Utc:MM-dd HH:mm:ss} {Run.Clock.Real,6:0.0} {line}");

    /// <summary>Called at each start of the game. The first start makes the simulated stores, and later starts use them again.</summary>
    void OnGameStarted(Run run)
    {
        var sdks = run.Get<StoreSdks>();
        foreach (var gateway in gateways)
        {
            switch (gateway)
            {
                case PaymentMethods.Myket:
                    sdks.Myket = ReuseOrMake(world => new MoodyMyket(world, chance, canAskAboutOrders));
                    break;
                case PaymentMethods.Hilla:
                    sdks.Hillapay = ReuseOrMake(world => new MoodyHillapay(world, chance, canAskAboutOrders));
                    break;
                case PaymentMethods.CafeBazaarBilling:
                    sdks.Bazaar = ReuseOrMake(world => new MoodyBazaar(world, chance, canAskAboutOrders));
                    break;
            }
        }

        // The expected coins start as the coins that the player has now. CheckSale adds the bought ones.
        if (!Stored.Has(ExpectedCoinsKey)) Stored.Set(ExpectedCoinsKey, AllCoins);
        holdingsBeforeSale = Holdings.Now;
        run.Get<OrderJournal>().OrderSettled += CheckSale;

        T ReuseOrMake<T>(Func<World, T> make) where T : MoodyStore
        {
            if (!stores.OfType<T>().Any()) stores.Add(make(run.World()));
            return stores.OfType<T>().Single();
        }
    }

    /// <summary>Called when a purchase is settled. Checks that the player gets everything that they have paid for.</summary>
    void CheckSale(Sale sale)
    {
        var model = sale.Model;

        // The player receives bought coins and boosters after an animation. Until then, they are in sale.OwedGoods.
        var coinsAndBoosters = model.Goods.Where(goods => goods.GoesToStock);
        bool isComplete = coinsAndBoosters.All(goods => sale.OwedGoods.AmountLeft(goods.Type) >= goods.Value);
        int boughtCoins = sale.OwedGoods.AmountLeft(RewardType.Coin);

        var holdings = Holdings.Now;  // includes the goods in sale.OwedGoods
        if (!holdings.HasMoreThan(holdingsBeforeSale)) result.AddMistake($"'{model.ProductId}' of {model.Seller} brought nothing");
        else if (!isComplete) result.AddMistake($"'{model.ProductId}' of {model.Seller} brought too little");
        else new StoredCount(SalesKey + model.ProductId).Add();
        Stored.Set(ExpectedCoinsKey, Stored.Int(ExpectedCoinsKey) + boughtCoins);  // ComparePaymentsWithSales checks the sum
        result.SellersOfSales.Add(model.Seller);
        holdingsBeforeSale = holdings;
        Note($"{model.ProductId} has come");
    }

    public static SpreeResult PlayOne(PaymentMethods[] gateways, bool canAskAboutOrders, int seed)
    {
        using var spree = new Spree(gateways, canAskAboutOrders, seed);
        spree.PlayAll();
        return spree.result;
    }

    /// <summary>
    /// Tests payments: lets random things happen, such as purchases and kills of the game. Then checks that the player has received
    /// everything they have paid for.
    /// </summary>
    void PlayAll()
    {
        for (int action = 0; action < ActionCount; action++)
        {
            DoSomethingRandom();
            Play(chance.NextDouble() * 3);
        }
        FinishOpenOrders();
        ComparePaymentsWithSales();
    }

    void DoSomethingRandom()
    {
        if (!Handler.IsPurchasing && chance.Next(2) == 0)
        {
            Buy();
            return;
        }
        switch (chance.Next(18))
        {
            case < 5: AnswerPayment(pays: chance.Next(4) > 0); break;
            case < 8: Play(chance.NextDouble() * 60); break;  // up to a minute, in which the game's wait for a payment can time out
            case 8: Buy(); break;  // perhaps while another purchase is still going on
            case 9 or 10: Run.TellFocused(chance.Next(3) > 0); break;  // the player comes back to the window, or leaves it
            case 11: game.World.Faults.Add(DrawFault()); break;
            case 12: game.World.Faults.Clear(); break;
            case 13 or 14: Run.Clock.Shift(TimeSpan.FromMinutes(chance.Next(1, 20))); break;
            case 15: Handler.UnseenSales.Clear(); break;  // as if the map had shown these sales to the player
            case 16: LetDaysPass(chance.Next(1, 15)); break;
            default: KillAndStart(); break;
        }
    }

    /// <summary>Buys something, in a third of the cases from the same seller as before.</summary>
    void Buy()
    {
        if (lastSeller == null || chance.Next(3) > 0) lastSeller = Ware.Sellers.ElementAt(chance.Next(Ware.Sellers.Count()));
        if (Ware.Of(lastSeller, chance)?.Purchase is not { } purchase) return;
        Note($"buys {purchase.ProductId} of {lastSeller}");
        Handler.Purchase(purchase, _ => { }, error => Note($"{purchase.ProductId}: {error}"));
    }

    /// <summary>How many payment windows and payment pages are open.</summary>
    int OpenPaymentCount => stores.Sum(store => store.Windows.Count) + openPages.Count;

    /// <summary>
    /// Pays or closes one open payment, chosen at random: a store's window or a web page. The game may have stopped waiting for it.
    /// </summary>
    void AnswerPayment(bool pays)
    {
        if (OpenPaymentCount == 0) return;
        string verb = pays ? "pays" : "closes";
        int index = chance.Next(OpenPaymentCount);  // the pages come first, then the windows of all stores
        if (index < openPages.Count)
        {
            Note($"{verb} a page");
            Browser.Answer(game.World, openPages[index], pays, sendsTwice: chance.Next(4) == 0);
            openPages.RemoveAt(index);
            return;
        }
        var allWindows = stores.SelectMany(store => store.Windows.Select(window => (store, window)));
        var (store, window) = allWindows.ElementAt(index - openPages.Count);
        Note($"{verb} {window.Payment.Sku} at {store.Name}");
        store.Answer(window, pays);
    }

    Fault DrawFault()
    {
        string path = "/payments/" + (chance.Next(2) == 0 ? "" : game.StoreName);  // requests to all stores, or to one
        int times = chance.Next(1, 4);
        return chance.Next(4) switch
        {
            0 => new(path) { Times = times, LosesReply = true },
            1 => new(path) { Times = times, IsUnreachable = true },
            2 => new(path) { Times = times, LateSeconds = 20 },
            _ => new(path) { Times = times, Status = 500 },
        };
    }

    /// <summary>The player closes all payment windows without paying, and comes back after some days.</summary>
    void LetDaysPass(int days)
    {
        while (OpenPaymentCount > 0) AnswerPayment(pays: false);
        Note($"{days} days pass");
        Run.Clock.Shift(TimeSpan.FromDays(days));
        UpdateOffers();
        Handler.ResumeOpenOrders();  // finishes earlier purchases for which the store's reply was lost
    }

    /// <summary>Starts and ends offers by their dates. An offer that ends may give the player its remaining gifts.</summary>
    void UpdateOffers()
    {
        int coinsBefore = AllCoins;
        Ware.StartAndEndOffers();
        int coinsFromGifts = AllCoins - coinsBefore;
        Stored.Set(ExpectedCoinsKey, Stored.Int(ExpectedCoinsKey) + coinsFromGifts);
    }

    void KillAndStart()
    {
        Note("is killed");
        game.KillAndStart();
    }

    void Play(double seconds)
    {
        double end = Run.Clock.Real + seconds;
        PlayUntil(() => Run.Clock.Real >= end, atMost: seconds + 1);
    }

    /// <summary>Plays until the condition is true. Meanwhile, remembers new payment pages and what the player has.</summary>
    /// <param name="atMost">After this number of seconds, stops in any case.</param>
    /// <returns>Whether the condition was true in time.</returns>
    bool PlayUntil(Func<bool> isDone, double atMost) => Run.PlayUntil(() =>
    {
        NotePagesAndHoldings();
        return isDone();
    }, atMost);

    /// <summary>Called in each frame. Remembers new payment pages, and what the player has if a sale may come next.</summary>
    void NotePagesAndHoldings()
    {
        if (Run.Get<Device>().LastOpenedAddress is { } page && page != lastSeenPage)
        {
            lastSeenPage = page;
            openPages.Add(page);
        }

        // Without an open order there can't be a sale, so the holdings aren't needed.
        if (game.OpenOrders.Count > 0) holdingsBeforeSale = Holdings.Now;
    }

    /// <summary>Nothing goes wrong any more. The game gets the time to finish all open orders.</summary>
    void FinishOpenOrders()
    {
        game.World.Faults.Clear();
        foreach (var store in stores) store.IsCalm = true;
        while (OpenPaymentCount > 0) AnswerPayment(pays: chance.Next(2) == 0);
        Run.TellFocused(true);
        Play(60);
        KillAndStart();  // a game that has just started must also be able to finish the open orders

        // The player looks at the game twice a day. Whenever its window gets the focus, it goes on with all open orders.
        for (int look = 0; look < 4; look++)
        {
            if (!PlayUntil(() => !Handler.IsBusy, atMost: 300)) result.AddMistake("it never came to rest");
            Run.Clock.Shift(TimeSpan.FromHours(13));
            Run.TellFocused(true);
        }
    }

    /// <summary>Compares the stores' records with what the player has received.</summary>
    void ComparePaymentsWithSales()
    {
        var payments = PaymentRecords.InTransaction(game.World, records => records.All());
        foreach (var ofProduct in payments.GroupBy(payment => payment.Sku)) CheckPayments(ofProduct.Key, [.. ofProduct]);
        if (AllCoins != Stored.Int(ExpectedCoinsKey))
            result.AddMistake($"{AllCoins} coins in place of {Stored.Int(ExpectedCoinsKey)}");
    }

    /// <summary>Checks that each payment for this product was consumed, and that the player got the product for it exactly once.</summary>
    void CheckPayments(string product, List<Payment> payments)
    {
        var consumed = payments.FindAll(payment => payment.State == PaymentState.Consumed);
        var notConsumed = payments.FindAll(payment => payment.State == PaymentState.Paid);
        int paid = consumed.Count + notConsumed.Count;
        int sales = Stored.Int(SalesKey + product);

        // If the store's replies were lost, the game can't know that the player has paid. Such payments needn't be consumed.
        bool isConsumptionMissing = notConsumed.Exists(GameKnowsPlayerPaid);

        // To find out whether the player has paid, the game asks some stores to consume the payment. If the store's reply is lost, the game
        // can't know that it must give the player the product.
        bool isSaleMissing = sales < consumed.Count(GameKnowsPlayerPaid);
        bool isSoldTooOften = sales > consumed.Count;

        if (isConsumptionMissing || isSaleMissing || isSoldTooOften)
        {
            result.AddMistake($"{product}: {paid} paid, {consumed.Count} consumed, {sales} granted");
            return;
        }
        result.Sales += sales;
        result.PaidWithoutSale += paid - sales;
    }

    /// <summary>Whether the game certainly knows that the player has paid. Can be false if the store's replies were lost.</summary>
    bool GameKnowsPlayerPaid(Payment payment)
    {
        var store = stores.Find(store => store.Name == payment.Store);
        if (store == null) return true;  // the player has paid on a web page, and the game can always ask about these payments
        return store.GameKnowsPlayerPaid(payment);
    }

    public void Dispose() => game.Dispose();
}
