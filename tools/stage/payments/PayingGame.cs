using Wemble.LiveOps;
using Wemble.LocalServices;
using Wemble.Shop;

namespace Wemble.Stage;

/// <summary>A game with one real gateway, a save and a server that outlive it, and a player who pays whenever asked.</summary>
sealed class PayingGame : IDisposable
{
    public const int Coins = 1000;

    readonly PaymentMethods method;
    readonly PaymentMethods[] others;
    readonly Action<Run> begun;
    readonly TempFolder folder = new();
    Run.Entered here;
    string? visited;
    DateTimeOffset now = new RunSetup().StartsAt;

    /// <param name="canAsk">False: a store whose library can only sell and consume.</param>
    /// <param name="begun">At each start, before the gateway is built and the first frame is played.</param>
    /// <param name="others">Gateways that take over in turn.</param>
    public PayingGame(PaymentMethods method, bool canAsk = true, Action<Run>? begun = null, params PaymentMethods[] others)
    {
        (this.method, CanAsk, this.begun, this.others) = (method, canAsk, begun ?? (_ => { }), others);
        Start();
        CoinsAtFirst = MainContainer.MetaInventory.CurrentCoin;
    }

    public World World { get; } = World.Simulated(TimeProvider.System);
    public Run Run { get; private set; } = null!;
    public StoreSwitches Switches => Run.Get<StoreSwitches>();
    public bool CanAsk { get; }
    public string StoreName => method switch { PaymentMethods.Myket => PaymentRecords.Myket, PaymentMethods.Hilla => PaymentRecords.Hillapay, PaymentMethods.ZarinPal => PaymentRecords.Web, _ => PaymentRecords.Bazaar };
    public bool UsesTheBrowser { get; set; } = true;

    /// <summary>Asked whether they pay, they say no.</summary>
    public bool Cancels { get; set; }

    public List<object> Outcomes { get; } = [];

    int CoinsAtFirst { get; }
    public int Granted => (MainContainer.MetaInventory.CurrentCoin + MainContainer.OwedRewards.AmountLeft(RewardType.Coin) - CoinsAtFirst) / Coins;
    public List<Payment> Payments => PaymentRecords.Of(World, records => records.All()).FindAll(payment => payment.State is PaymentState.Paid or PaymentState.Consumed);
    public IReadOnlyList<Order> Open => Run.Get<OrderJournal>().OpenOrders;

    void Start()
    {
        Run = new(new() { Strict = true, Data = folder, StartsAt = now });
        here = Run.Enter();
        Run.WithServer(World);
        Game.Prepare(Run);
        begun(Run);
        MainContainer.PurchaseHandler!.Dispose();
        MainContainer.PurchaseHandler = new([Gateway(), .. others.Select(Gateway)]);
        (Switches.PaysWithoutSheet, Switches.CannotAskAboutOrders) = (true, !CanAsk);
        World.HandLinkToGame = link => Run.Post(() => Run.Get<Device>().TakeLink(link));
        Run.Step();
    }

    public PaymentConfigurationModel Gateway() => Gateway(method);

    static PaymentConfigurationModel Gateway(PaymentMethods method) => method switch
    {
        PaymentMethods.Myket => PaymentBuilders.Myket(),
        PaymentMethods.Hilla => PaymentBuilders.Hillapay(),
        PaymentMethods.ZarinPal => PaymentBuilders.ZarinPal(),
        _ => PaymentBuilders.CafeBazaarBilling(),
    };

    public void Buy() => Buy(Catalogue.LoadCurrent().Singles[0].ToPurchase());

    public void Buy(PurchaseModel purchase) => MainContainer.PurchaseHandler!.Purchase(purchase, Outcomes.Add, error => Outcomes.Add(error));

    public void PlayUntil(Func<bool> isSo)
    {
        bool Looks()
        {
            if (UsesTheBrowser && Run.Get<Device>().Opened is { } page && page != visited) Browser.Answer(World, visited = page, pays: !Cancels);
            return isSo();
        }

        Switches.Cancels = Cancels;
        if (!Run.PlayUntil(Looks)) throw new TimeoutException("The payment never came that far.");
    }

    public void Rest() => PlayUntil(() => !MainContainer.PurchaseHandler!.IsBusy);

    public void KillAndStart()
    {
        Run.Get<Prefs>().CutOff();
        End();
        Start();
    }

    /// <summary>What nobody consumes, a store gives back one day.</summary>
    /// <returns>How many payments that were.</returns>
    public int GiveBack() => PaymentRecords.Of(World, records => records.All().FindAll(payment => payment.State == PaymentState.Paid).ConvertAll(records.GiveBack)).Count;

    /// <summary>Of a game that is cut off.</summary>
    public void DamageSave() => File.WriteAllText(Path.Combine(folder, "wemble.save"), "damaged");

    /// <summary>A day passes, in which the player looks at the game twice.</summary>
    public void LetPagesClose()
    {
        for (int looks = 0; looks < 2; looks++)
        {
            Rest();
            Run.Clock.Shift(TimeSpan.FromHours(13));
            Run.TellFocused(true);
        }
    }

    /// <summary>Null: goods and records agree with the store's books, and no order is open but those that nobody can say anything about.</summary>
    /// <param name="isRecorded">False: its seller keeps no record of purchases.</param>
    public string? Mistake(bool isRecorded = true)
    {
        Rest();
        // The map would show them now.
        MainContainer.PurchaseHandler!.LateSales.Clear();
        var paid = Payments;
        int open = Open.Count(order => CanAsk || order.Receipt != null);
        int records = PurchaseDataManager.GetPurchaseList().Count(record => record.MarketSku != null), consumed = paid.Count(payment => payment.State == PaymentState.Consumed);
        return (Granted, records, consumed, open) == (paid.Count, isRecorded ? paid.Count : 0, paid.Count, 0) ? null
            : $"{paid.Count} paid, {consumed} consumed, {Granted} granted, {records} recorded, {open} open";
    }

    void End()
    {
        now = Run.Clock.Utc;
        here.Dispose();
        Run.Dispose();
    }

    public void Dispose()
    {
        End();
        World.Dispose();
        folder.Dispose();
    }
}
