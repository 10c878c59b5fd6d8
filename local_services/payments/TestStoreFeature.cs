using System.Security.Cryptography;
using System.Text;

namespace Wemble.LocalServices;

/// <summary>
/// The server of the stand-in stores, to which the game's stand-in store libraries send their requests. No money is moved.
/// </summary>
sealed class TestStoreFeature : Feature
{
    const string Root = "/payments/store/";

    public override Migration[] Migrations => [PaymentRecords.Tables, PaymentRecords.HashedBuyers];

    public override void Map(Routes routes)
    {
        routes.Open.MapPost(Root + "{store}/products", ListProducts);
        routes.Open.MapPost(Root + "{store}/begin", Begin);
        routes.Open.MapPost(Root + "{store}/pay", Pay);
        routes.Open.MapPost(Root + "{store}/consume", Consume);
        routes.Open.MapPost(Root + "{store}/ask", Ask);
        routes.Open.MapGet(Root + "key", (World world) =>
        {
            using var key = SigningKey(world);
            return new { key = Convert.ToBase64String(key.ExportSubjectPublicKeyInfo()) };
        });
    }

    sealed record ProductQuery(string[] skus);

    /// <summary>The values by which a game names a payment. Which of them are set depends on the store.</summary>
    sealed record PaymentQuery(string buyer = "", string sku = "", string order = "", string receipt = "", long amount = 0)
    {
        public string BuyerHash => buyer == "" ? "" : World.Hash(buyer);
    }

    static object[] ListProducts(World world, string store, ProductQuery query)
    {
        var products = query.skus.Select(sku => Product.Of(world, sku)).OfType<Product>();
        return [.. products.Select(product => Details(world, store, product))];
    }

    static object Details(World world, string store, Product product) => new
    {
        product.sku,
        title = product.NameIn(world, "fa"),
        price = store == PaymentRecords.Myket
            ? $"{Product.InPersianDigits(product.price)} تومان" : $"{Product.InPersianDigits(product.Rial)} ریال",
    };

    static object Begin(World world, string store, PaymentQuery query) => PaymentRecords.InTransaction(world, records =>
        Describe(world, Open(world, records, store, query)));

    static object Pay(World world, string store, PaymentQuery query) => PaymentRecords.InTransaction(world, records =>
    {
        var payment = Require(PaymentState.Unpaid, records.ByReceipt(store, query.receipt));
        return Describe(world, records.Pay(payment));
    });

    static object Consume(World world, string store, PaymentQuery query) => PaymentRecords.InTransaction(world, records =>
    {
        var payment = Require(PaymentState.Paid, Find(records, store, query));
        return Describe(world, records.Consume(payment));
    });

    /// <summary>
    /// The game asks what has become of a payment. An unpaid one is closed then, because the game has stopped waiting for it.
    /// </summary>
    static object Ask(World world, string store, PaymentQuery query) => PaymentRecords.InTransaction(world, records =>
    {
        var payment = Find(records, store, query);
        return payment == null ? new { state = PaymentState.Closed } : Describe(world, records.Close(payment));
    });

    static Payment Open(World world, PaymentRecords records, string store, PaymentQuery query)
    {
        bool isKnownStore = store is PaymentRecords.Myket or PaymentRecords.Bazaar or PaymentRecords.Hillapay;
        if (!isKnownStore) throw Refusal.NotFound;
        var product = Product.Of(world, query.sku) ?? throw Refusal.NotFound;
        bool isHillapay = store == PaymentRecords.Hillapay;

        // At Hillapay the game names the price. Nobody checks it later, so refuse a price that is too low.
        if (isHillapay && query.amount < product.Rial) throw Refusal.BadRequest;

        // Hillapay allows each order id once. At the other stores a new payment replaces an unpaid one, but not one that is paid.
        var earlier = Find(records, store, query);
        if (earlier != null)
        {
            if (isHillapay || earlier.State == PaymentState.Paid) throw new Refusal(409, "Server/BadRequest");
            if (earlier.State == PaymentState.Unpaid) records.Close(earlier);
        }
        return records.Open(store, query.BuyerHash, product.sku, query.order, isHillapay ? query.amount : product.Rial);
    }

    static Payment? Find(PaymentRecords records, string store, PaymentQuery query)
    {
        if (store == PaymentRecords.Web) throw Refusal.NotFound;  // WebPaymentFeature answers for these payments
        if (query.receipt != "") return records.ByReceipt(store, query.receipt);
        if (store == PaymentRecords.Hillapay) return records.ByReference(store, query.order);
        return records.Latest(store, query.BuyerHash, query.sku);
    }

    /// <exception cref="Refusal">There is no such payment, or it is in another state.</exception>
    static Payment Require(PaymentState state, Payment? payment)
    {
        if (payment == null) throw Refusal.NotFound;
        return payment.State == state ? payment : throw new Refusal(409, "Server/BadRequest");
    }

    static object Describe(World world, Payment payment)
    {
        // Only Bazaar signs its receipts, so that the game can check them.
        bool needsSignature = payment is { Store: PaymentRecords.Bazaar, State: PaymentState.Paid };
        return new
        {
            state = payment.State,
            sku = payment.Sku,
            order = payment.Reference,
            receipt = payment.Receipt,
            amount = payment.Rial,
            signature = needsSignature ? Sign(world, $"{payment.Sku}:{payment.Receipt}") : "",
        };
    }

    static string Sign(World world, string purchase)
    {
        using var key = SigningKey(world);
        return Convert.ToBase64String(key.SignData(Encoding.UTF8.GetBytes(purchase), HashAlgorithmName.SHA256, RSASignaturePadding.Pkcs1));
    }

    /// <summary>The key for signatures. It is only made when it is needed for the first time, because that takes a while.</summary>
    static RSA SigningKey(World world) => world.InTransaction(db =>
    {
        var key = RSA.Create(2048);  // generated when it is first used, so not if a stored key is imported
        byte[]? storedKey = db.One<byte[]>($"select pair from payment_key");
        if (storedKey != null) key.ImportPkcs8PrivateKey(storedKey, out _);
        else db.Run($"insert into payment_key values (1, {key.ExportPkcs8PrivateKey()})");
        return key;
    });
}
