using Wemble.DevTools;
using Wemble.LocalServices;
using Wemble.Shop;

namespace Wemble.Stage;

/// <summary>
/// A player who buys at random from every seller, several things at once and the same again. The store is moody, windows are closed late and pages paid after
/// they were left, weeks pass and the game is killed meanwhile. In the end all that was paid for must be consumed, and have come.
/// </summary>
sealed class Spree : IDisposable
{
    const int Moments = 80;

    // Kept in the player's own save, in the frame of the sale: one that a kill takes back is taken back here too.
    const string CameKey = "witness_sale ", CoinsDue = "witness_coins";

    readonly PaymentMethods[] gateways;
    readonly bool canAsk;
    readonly Random chance;
    readonly PayingGame game;
    readonly Accounts accounts;
    readonly List<MoodyStore> stores = [];
    readonly List<string> pages = [];
    string? lastPage, kind;
    Holdings had = null!;

    Spree(PaymentMethods[] gateways, bool canAsk, int seed)
    {
        (this.gateways, this.canAsk, accounts, chance) = (gateways, canAsk, new(seed), new(seed));
        game = new(gateways[0], canAsk, Begin, gateways[1..]) { UsesTheBrowser = false };
    }

    Run Run => game.Run;
    static PurchaseHandler Handler => MainContainer.PurchaseHandler!;

    void Note(string line) => accounts.Story.Add($"{Run.Clock.Utc:MM-dd HH:mm:ss} {Run.Clock.Real,6:0.0} {line}");

    void Begin(Run run)
    {
        var sdks = run.Get<StoreSdks>();
        foreach (var gateway in gateways)
            switch (gateway)
            {
                case PaymentMethods.Myket: sdks.Myket = There(world => new MoodyMyket(world, chance, canAsk)); break;
                case PaymentMethods.Hilla: sdks.Hillapay = There(world => new MoodyHillapay(world, chance, canAsk)); break;
                case PaymentMethods.CafeBazaarBilling: sdks.Bazaar = There(world => new MoodyBazaar(world, chance, canAsk)); break;
            }
        if (!Stored.Has(CoinsDue)) Stored.Set(CoinsDue, Belongings.Due.Coins);
        had = Holdings.Now;
        run.Get<OrderJournal>().OrderSettled += Witness;

        T There<T>(Func<World, T> open) where T : MoodyStore
        {
            if (!stores.OfType<T>().Any()) stores.Add(open(run.World()));
            return stores.OfType<T>().Single();
        }
    }

    void Witness(Sale sale)
    {
        var (model, has) = (sale.Model, Holdings.Now);
        if (!has.HasMoreThan(had)) accounts.Mistake($"'{model.ProductId}' of {model.Seller} brought nothing");
        else if (!model.Goods.All(goods => !goods.IsStock || sale.Debt.AmountLeft(goods.Type) >= goods.Value)) accounts.Mistake($"'{model.ProductId}' of {model.Seller} brought too little");
        else Stored.Set(CameKey + model.ProductId, Stored.Int(CameKey + model.ProductId) + 1);
        Stored.Set(CoinsDue, Stored.Int(CoinsDue) + sale.Debt.AmountLeft(RewardType.Coin));
        accounts.Come.Add(model.Seller);
        had = has;
        Note($"{model.ProductId} has come");
    }

    public static Accounts Live(PaymentMethods[] gateways, bool canAsk, int seed)
    {
        using var spree = new Spree(gateways, canAsk, seed);
        spree.Live();
        return spree.accounts;
    }

    void Live()
    {
        for (int moment = 0; moment < Moments; moment++)
        {
            Next();
            Play(chance.NextDouble() * 3);
        }
        ComeToRest();
        DoTheAccounts();
    }

    void Next()
    {
        if (!Handler.IsPurchasing && chance.Next(2) == 0) Buy();
        else
            switch (chance.Next(18))
            {
                case < 5: Answer(pays: chance.Next(4) > 0); break;
                case < 8: Play(chance.NextDouble() * 60); break;  // the game gives up waiting, and the window stays open
                case 8: Buy(); break;
                case 9 or 10: Run.TellFocused(chance.Next(3) > 0); break;
                case 11: game.World.Faults.Add(Trouble()); break;
                case 12: game.World.Faults.Clear(); break;
                case 13 or 14: Run.Clock.Shift(TimeSpan.FromMinutes(chance.Next(1, 20))); break;
                case 15: Handler.LateSales.Clear(); break;  // the map has shown them
                case 16: LetDaysPass(chance.Next(1, 15)); break;
                default: Kill(); break;
            }
    }

    void Buy()
    {
        if (kind == null || chance.Next(3) > 0) kind = Ware.Kinds.ElementAt(chance.Next(Ware.Kinds.Count()));
        if (Ware.Of(kind, chance)?.Purchase is not { } purchase) return;
        Note($"buys {purchase.ProductId} of {kind}");
        Handler.Purchase(purchase, _ => { }, error => Note($"{purchase.ProductId}: {error}"));
    }

    int OpenOnes => stores.Sum(store => store.Windows.Count) + pages.Count;

    /// <summary>One of the windows and pages that are open, whatever the game believes of it.</summary>
    void Answer(bool pays)
    {
        if (OpenOnes == 0) return;
        string does = pays ? "pays" : "closes";
        int which = chance.Next(OpenOnes);
        if (which < pages.Count)
        {
            Note($"{does} a page");
            Browser.Answer(game.World, pages[which], pays, reloads: chance.Next(4) == 0);
            pages.RemoveAt(which);
            return;
        }
        var (store, window) = stores.SelectMany(store => store.Windows.Select(window => (store, window))).ElementAt(which - pages.Count);
        Note($"{does} {window.Payment.Sku} at {store.Name}");
        store.Answer(window, pays);
    }

    Fault Trouble()
    {
        string path = "/payments/" + (chance.Next(2) == 0 ? "" : game.StoreName);
        int times = chance.Next(1, 4);
        return chance.Next(4) switch
        {
            0 => new(path) { Times = times, LosesReply = true },
            1 => new(path) { Times = times, IsUnreachable = true },
            2 => new(path) { Times = times, LateSeconds = 20 },
            _ => new(path) { Times = times, Status = 500 },
        };
    }

    /// <summary>No window and no page lives so long.</summary>
    void LetDaysPass(int days)
    {
        while (OpenOnes > 0) Answer(pays: false);
        Note($"{days} days pass");
        Run.Clock.Shift(TimeSpan.FromDays(days));
        int coins = Belongings.Due.Coins;
        Ware.EnterMap();
        Stored.Set(CoinsDue, Stored.Int(CoinsDue) + Belongings.Due.Coins - coins);  // gifts of what has ended
        Handler.ResumeOpenOrders();
    }

    void Kill()
    {
        Note("is killed");
        game.KillAndStart();
    }

    void Play(double seconds)
    {
        double end = Run.Clock.Real + seconds;
        Run.PlayUntil(() => Look() && Run.Clock.Real >= end, seconds + 1);
    }

    bool Look()
    {
        if (Run.Get<Device>().Opened is { } page && page != lastPage) pages.Add(lastPage = page);
        if (game.Open.Count > 0) had = Holdings.Now;
        return true;
    }

    void ComeToRest()
    {
        game.World.Faults.Clear();
        foreach (var store in stores) store.IsCalm = true;
        while (OpenOnes > 0) Answer(pays: chance.Next(2) == 0);
        Run.TellFocused(true);
        Play(60);
        Kill();
        for (int look = 0; look < 4; look++)
        {
            if (!Run.PlayUntil(() => Look() && !Handler.IsBusy, 300)) accounts.Mistake("it never came to rest");
            Run.Clock.Shift(TimeSpan.FromHours(13));
            Run.TellFocused(true);
        }
    }

    void DoTheAccounts()
    {
        foreach (var product in PaymentRecords.Of(game.World, records => records.All()).GroupBy(payment => payment.Sku))
        {
            int Count(PaymentState state, bool isUnheard = false) => product.Count(payment => payment.State == state && (!isUnheard || IsUnheard(payment)));

            int come = Stored.Int(CameKey + product.Key), consumed = Count(PaymentState.Consumed), left = Count(PaymentState.Paid), returned = Count(PaymentState.Paid, isUnheard: true);
            int lost = Math.Clamp(consumed - come, 0, Count(PaymentState.Consumed, isUnheard: true));
            accounts.Paid += consumed - lost + left - returned;
            accounts.Consumed += consumed - lost;
            accounts.Granted += come;
            accounts.Unheard += lost + returned;
            if (consumed - lost != come || left > returned) accounts.Mistake($"{product.Key}: {consumed + left} paid, {consumed} consumed, {come} granted");
        }
        if (Belongings.Due.Coins != Stored.Int(CoinsDue)) accounts.Mistake($"{Belongings.Due.Coins} coins in place of {Stored.Int(CoinsDue)}");
    }

    bool IsUnheard(Payment payment) => stores.Find(store => store.Name == payment.Store)?.HasTold(payment) == false;

    public void Dispose() => game.Dispose();
}
