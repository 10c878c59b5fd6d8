using Wemble.LiveOps;
using Wemble.LocalServices;
using Wemble.Shop;

namespace Wemble.Stage;

/// <summary>
/// A game in which the player buys through a real payment gateway, and pays whenever the game asks. The game can be killed and started
/// again: its save and its server remain.
/// </summary>
sealed class PayingGame : IDisposable
{
    /// <summary>How many coins the player gets for one <see cref="Buy()"/>.</summary>
    public const int BoughtCoins = 1000;

    readonly PaymentMethods method;
    readonly PaymentMethods[] otherMethods;
    readonly Action<Run> onStarted;
    readonly int coinsAtStart;
    readonly TempFolder folder = new();
    Run.Entered here;
    string? lastAnsweredPage;
    DateTimeOffset nextStart = new RunSetup().StartsAt;

    /// <param name="canAskAboutOrders">Whether the game can ask the store about an order. Some stores can only sell and consume.</param>
    /// <param name="onStarted">Called at each start, before the gateway is built and the first frame is played.</param>
    /// <param name="otherMethods">Further gateways. When a gateway fails, the game may change to the next one.</param>
    public PayingGame(
        PaymentMethods method, bool canAskAboutOrders = true, Action<Run>? onStarted = null, params PaymentMethods[] otherMethods)
    {
        this.method = method;
        this.onStarted = onStarted ?? (_ => { });
        this.otherMethods = otherMethods;
        CanAskAboutOrders = canAskAboutOrders;
        Start();
        coinsAtStart = MainContainer.MetaInventory.CurrentCoin;
    }

    public World World { get; } = World.Simulated(TimeProvider.System);
    public Run Run { get; private set; } = null!;
    public StoreSwitches Switches => Run.Get<StoreSwitches>();
    public bool CanAskAboutOrders { get; }

    /// <summary>The name of the gateway's store in <see cref="PaymentRecords"/>.</summary>
    public string StoreName => method switch
    {
        PaymentMethods.Myket => PaymentRecords.Myket,
        PaymentMethods.Hilla => PaymentRecords.Hillapay,
        PaymentMethods.ZarinPal => PaymentRecords.Web,
        _ => PaymentRecords.Bazaar,
    };

    /// <summary>Whether the player answers the payment pages that the game opens in the browser.</summary>
    public bool UsesTheBrowser { get; set; } = true;

    /// <summary>Whether the player cancels each payment instead of paying.</summary>
    public bool Cancels { get; set; }

    /// <summary>What the shop has reported of each purchase: a sale or an error.</summary>
    public List<object> Outcomes { get; } = [];

    /// <summary>For how many purchases the player has received the coins.</summary>
    public int GrantedCount =>
        (MainContainer.MetaInventory.CurrentCoin + MainContainer.OwedRewards.AmountLeft(RewardType.Coin) - coinsAtStart) / BoughtCoins;

    /// <summary>All payments in the store's records that the player has really made.</summary>
    public List<Payment> Payments => PaymentRecords.InTransaction(World, records => records.All())
        .FindAll(payment => payment.State is PaymentState.Paid or PaymentState.Consumed);

    public IReadOnlyList<Order> OpenOrders => Run.Get<OrderJournal>().OpenOrders;

    void Start()
    {
        Run = new(new() { Strict = true, Data = folder, StartsAt = nextStart });
        here = Run.Enter();
        Run.WithServer(World);
        Game.Prepare(Run);
        onStarted(Run);

        // Replaces the gateways of this build by those to test.
        MainContainer.PurchaseHandler!.Dispose();
        PaymentMethods[] testedMethods = [method, .. otherMethods];
        MainContainer.PurchaseHandler = new([.. testedMethods.Select(NewGateway)]);
        Switches.PaysWithoutSheet = true;  // the test store pays without asking the player
        Switches.CannotAskAboutOrders = !CanAskAboutOrders;

        // A payment page leads back to the game with a link.
        World.ReturnFromPaymentPage = link => Run.Post(() => Run.Get<Device>().ReceiveLink(link));
        Run.Step();
    }

    public PaymentConfigurationModel NewGateway() => NewGateway(method);

    static PaymentConfigurationModel NewGateway(PaymentMethods method) => method switch
    {
        PaymentMethods.Myket => PaymentBuilders.Myket(),
        PaymentMethods.Hilla => PaymentBuilders.Hillapay(),
        PaymentMethods.ZarinPal => PaymentBuilders.ZarinPal(),
        _ => PaymentBuilders.CafeBazaarBilling(),
    };

    /// <summary>Buys <see cref="BoughtCoins"/> coins.</summary>
    public void Buy() => Buy(Catalogue.LoadCurrent().Singles[0].ToPurchase());

    public void Buy(PurchaseModel purchase) =>
        MainContainer.PurchaseHandler!.Purchase(purchase, Outcomes.Add, error => Outcomes.Add(error));

    /// <summary>Plays until the condition is true. Meanwhile, the player pays or cancels on payment pages that the game opens.</summary>
    public void PlayUntil(Func<bool> isDone)
    {
        Switches.Cancels = Cancels;  // for the test store: it opens no page, and reads this switch instead
        bool isInTime = Run.PlayUntil(() =>
        {
            AnswerNewPage();
            return isDone();
        });
        if (!isInTime) throw new TimeoutException("The payment never came that far.");
    }

    /// <summary>If the game has opened another payment page, the player pays or cancels there.</summary>
    void AnswerNewPage()
    {
        if (UsesTheBrowser && Run.Get<Device>().LastOpenedAddress is { } page && page != lastAnsweredPage)
        {
            lastAnsweredPage = page;
            Browser.Answer(World, page, pays: !Cancels);
        }
    }

    /// <summary>Plays until the shop has nothing more to do for any purchase.</summary>
    public void PlayUntilShopIsIdle() => PlayUntil(() => !MainContainer.PurchaseHandler!.IsBusy);

    public void KillAndStart()
    {
        Run.Get<Prefs>().CloseWithoutSaving();
        End();
        Start();
    }

    /// <summary>The store gives back the money for all payments that the game hasn't consumed.</summary>
    /// <returns>How many payments that were.</returns>
    public int Refund() => PaymentRecords.InTransaction(World, records =>
        records.All().FindAll(payment => payment.State == PaymentState.Paid).ConvertAll(records.Refund)).Count;

    /// <summary>Call <see cref="Prefs.CloseWithoutSaving"/> before this. Otherwise the game writes over the damaged save.</summary>
    public void DamageSave() => File.WriteAllText(Path.Combine(folder, "wemble.save"), "damaged");

    /// <summary>
    /// Lets 26 hours pass, so that open payment pages expire and the game gives up unpaid orders. The player looks at the game after each
    /// half of this time.
    /// </summary>
    public void LetPagesExpire()
    {
        for (int look = 0; look < 2; look++)
        {
            PlayUntilShopIsIdle();
            Run.Clock.Shift(TimeSpan.FromHours(13));
            Run.TellFocused(true);  // the game then goes on with its open orders
        }
    }

    /// <summary>Checks that the game has handled each payment completely, and prepares the shop for the next purchase.</summary>
    /// <param name="isRecorded">Whether the game's list of purchases must contain the paid purchases.</param>
    /// <returns>The numbers of payments, records and so on if they don't match. Null if all is correct.</returns>
    public string? FindMistake(bool isRecorded = true)
    {
        PlayUntilShopIsIdle();
        var payments = Payments;
        int paid = payments.Count;
        int consumed = payments.Count(payment => payment.State == PaymentState.Consumed);
        int recorded = PurchaseDataManager.GetPurchaseList().Count(record => record.MarketSku != null);  // the list begins with a blank one
        int expectedRecords = isRecorded ? paid : 0;

        // An order rightly stays open if the game has no receipt and can't ask the store, and so can't know whether the player has paid.
        bool IsRightlyOpen(Order order) => order.Receipt == null && !CanAskAboutOrders;
        int wronglyOpen = OpenOrders.Count(order => !IsRightlyOpen(order));

        int granted = GrantedCount;
        bool isCorrect = granted == paid && consumed == paid && recorded == expectedRecords && wronglyOpen == 0;

        // These sales are paid, but the player hasn't seen them yet. If one stayed here, the next Buy() would take it and pay nothing.
        MainContainer.PurchaseHandler!.UnseenSales.Clear();
        if (isCorrect) return null;
        return $"{paid} paid, {consumed} consumed, {granted} granted, {recorded} recorded, {wronglyOpen} open";
    }

    void End()
    {
        nextStart = Run.Clock.Utc;  // the clock of the next start goes on from here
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
