namespace Wemble.LocalServices;

/// <summary>Closed: cancelled, given up or refunded. SAVE: don't change the numbers, because the database contains them.</summary>
enum PaymentState { Unpaid, Paid, Consumed, Closed }

/// <summary>One payment at a stand-in store, or on the web page.</summary>
/// <param name="Buyer">The hash of a key that the buyer's game has made. Empty if the store doesn't know its buyers.</param>
/// <param name="Reference">The id that the game has given the payment: an order id, or the token of a payment on the web.</param>
/// <param name="Receipt">A secret that the server has made. Whoever has it may pay and consume.</param>
sealed record Payment(string Store, string Buyer, string Sku, string Reference, string Receipt, long Rial, PaymentState State,
    DateTimeOffset Opened);

/// <summary>
/// Stores the payments of the stand-in stores and of the web page. An unpaid payment can become paid and then consumed. Unpaid and paid
/// ones can be closed. No payment goes back to an earlier state.
/// </summary>
sealed class PaymentRecords(World world, Db db)
{
    public const string Myket = "myket", Bazaar = "bazaar", Hillapay = "hillapay", Web = "zarinpal";

    public static readonly Migration Tables = new("payments/1", """
        create table payments (store text not null, buyer text not null, sku text not null, reference text not null, receipt text not null unique,
                               rial integer not null, state integer not null, opened integer not null);
        create index payments_of_buyer on payments (store, buyer, sku);
        create index payments_by_reference on payments (store, reference);
        create table payment_key (one integer primary key, pair blob not null);
        """);

    public static readonly Migration HashedBuyers = new("payments/2", "update payments set buyer = hash(buyer) where buyer <> ''");

    public static T InTransaction<T>(World world, Func<PaymentRecords, T> work) => world.InTransaction(db => work(new(world, db)));

    public List<Payment> All() => db.All<Payment>($"select * from payments order by rowid");
    public Payment? ByReceipt(string store, string receipt) =>
        db.One<Payment>($"select * from payments where store = {store} and receipt = {receipt}");
    public Payment? ByReference(string store, string reference) =>
        db.One<Payment>($"select * from payments where store = {store} and reference = {reference}");

    public Payment? Latest(string store, string buyer, string sku) =>
        db.One<Payment>($"select * from payments where store = {store} and buyer = {buyer} and sku = {sku} order by rowid desc limit 1");

    public Payment Open(string store, string buyer, string sku, string reference, long rial)
    {
        var payment = new Payment(store, buyer, sku, reference, world.NewSecretText(), rial, PaymentState.Unpaid, world.Now);
        db.Run($"insert into payments values ({store}, {buyer}, {sku}, {reference}, {payment.Receipt}, {rial}, {payment.State}, {payment.Opened})");
        return payment;
    }

    /// <summary>
    /// Stores what is bought with a payment on the web. The payment may exist before that is known, because the game can ask about it
    /// before the player has opened the page.
    /// </summary>
    public Payment SetProduct(Payment payment, string sku, long rial)
    {
        db.Run($"update payments set sku = {sku}, rial = {rial} where receipt = {payment.Receipt}");
        return payment with { Sku = sku, Rial = rial };
    }

    public Payment Pay(Payment payment) => ChangeState(payment, PaymentState.Unpaid, PaymentState.Paid);
    public Payment Consume(Payment payment) => ChangeState(payment, PaymentState.Paid, PaymentState.Consumed);
    public Payment Refund(Payment payment) => ChangeState(payment, PaymentState.Paid, PaymentState.Closed);
    public Payment Close(Payment payment) => ChangeState(payment, PaymentState.Unpaid, PaymentState.Closed);

    /// <returns>The payment in its new state, or unchanged if it wasn't in the state <paramref name="from"/>.</returns>
    Payment ChangeState(Payment payment, PaymentState from, PaymentState to)
    {
        int changed = db.Run($"update payments set state = {to} where receipt = {payment.Receipt} and state = {from}");
        return changed == 1 ? payment with { State = to } : payment;
    }
}
