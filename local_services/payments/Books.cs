namespace Wemble.LocalServices;

/// <summary>SAVE: the numbers.</summary>
enum PaymentState { Unpaid, Paid, Consumed, Closed }

/// <param name="Buyer">The hash of the buyer's own key; empty where there is none.</param>
/// <param name="Reference">The game's own name for it: an order id, the web payment's token.</param>
/// <param name="Receipt">Made here; whoever has it may pay and consume.</param>
sealed record Payment(string Store, string Buyer, string Sku, string Reference, string Receipt, long Rial, PaymentState State, DateTimeOffset Opened);

/// <summary>What the stand-in stores and the web page have sold. A payment only moves on: unpaid, then paid and consumed, or closed.</summary>
sealed class Books(World world, Db db)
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

    public static T Of<T>(World world, Func<Books, T> work) => world.Do(db => work(new(world, db)));

    public List<Payment> All() => db.All<Payment>($"select * from payments order by rowid");
    public Payment? ByReceipt(string store, string receipt) => db.One<Payment>($"select * from payments where store = {store} and receipt = {receipt}");
    public Payment? ByReference(string store, string reference) => db.One<Payment>($"select * from payments where store = {store} and reference = {reference}");

    public Payment? Latest(string store, string buyer, string sku) =>
        db.One<Payment>($"select * from payments where store = {store} and buyer = {buyer} and sku = {sku} order by rowid desc limit 1");

    public Payment Open(string store, string buyer, string sku, string reference, long rial)
    {
        var made = new Payment(store, buyer, sku, reference, world.SecretText(), rial, PaymentState.Unpaid, world.Now);
        db.Run($"insert into payments values ({store}, {buyer}, {sku}, {reference}, {made.Receipt}, {rial}, {made.State}, {made.Opened})");
        return made;
    }

    /// <summary>The web payment's token may be named by its consume before its page says what is bought.</summary>
    public Payment Name(Payment payment, string sku, long rial)
    {
        db.Run($"update payments set sku = {sku}, rial = {rial} where receipt = {payment.Receipt}");
        return payment with { Sku = sku, Rial = rial };
    }

    public Payment Pay(Payment payment) => Move(payment, PaymentState.Unpaid, PaymentState.Paid);
    public Payment Consume(Payment payment) => Move(payment, PaymentState.Paid, PaymentState.Consumed);
    public Payment GiveBack(Payment payment) => Move(payment, PaymentState.Paid, PaymentState.Closed);
    public Payment Close(Payment payment) => Move(payment, PaymentState.Unpaid, PaymentState.Closed);

    Payment Move(Payment payment, PaymentState from, PaymentState to) =>
        db.Run($"update payments set state = {to} where receipt = {payment.Receipt} and state = {from}") == 1 ? payment with { State = to } : payment;
}
