using System.Security.Cryptography;
using System.Text;

namespace Wemble.LocalServices;

/// <summary>The stores' own side: what their stand-ins in the game ask. No money moves.</summary>
sealed class TestStoreFeature : Feature
{
    const string Root = "/payments/store/";

    public override Migration[] Migrations => [Books.Tables, Books.HashedBuyers];

    public override void Map(Routes routes)
    {
        routes.Open.MapPost(Root + "{store}/products", (World world, string store, Wanted wanted) =>
            wanted.skus.Select(sku => Product.Of(world, sku)).OfType<Product>().Select(product => Details(world, store, product)).ToArray());
        routes.Open.MapPost(Root + "{store}/begin", (World world, string store, Named named) => Books.Of(world, books => Told(world, Begin(world, books, store, named))));
        routes.Open.MapPost(Root + "{store}/pay", (World world, string store, Named named) => Books.Of(world, books =>
            Told(world, books.Pay(In(PaymentState.Unpaid, books.ByReceipt(store, named.receipt))))));
        routes.Open.MapPost(Root + "{store}/consume", (World world, string store, Named named) => Books.Of(world, books =>
            Told(world, books.Consume(In(PaymentState.Paid, Find(books, store, named))))));
        routes.Open.MapPost(Root + "{store}/ask", (World world, string store, Named named) => Books.Of(world, books =>
            Find(books, store, named) is { } payment ? Told(world, books.Close(payment)) : new { state = PaymentState.Closed }));
        routes.Open.MapGet(Root + "key", (World world) =>
        {
            using var key = Key(world);
            return new { key = Convert.ToBase64String(key.ExportSubjectPublicKeyInfo()) };
        });
    }

    sealed record Wanted(string[] skus);
    sealed record Named(string buyer = "", string sku = "", string order = "", string receipt = "", long amount = 0)
    {
        public string Who => buyer == "" ? "" : World.Hash(buyer);
    }

    static object Details(World world, string store, Product product) => new
    {
        product.sku,
        title = product.NameIn(world, "fa"),
        price = store == Books.Myket ? $"{Product.InPersianDigits(product.price)} تومان" : $"{Product.InPersianDigits(product.Rial)} ریال",
    };

    static Payment Begin(World world, Books books, string store, Named named)
    {
        if (store is not (Books.Myket or Books.Bazaar or Books.Hillapay) || Product.Of(world, named.sku) is not { } product) throw Refusal.NotFound;
        // This store charges what the game names, and its verification tells only the product.
        if (store == Books.Hillapay && named.amount < product.Rial) throw Refusal.BadRequest;
        var earlier = Find(books, store, named);
        if (earlier != null && (store == Books.Hillapay || books.Close(earlier).State == PaymentState.Paid)) throw new Refusal(409, "Server/BadRequest");
        return books.Open(store, named.Who, product.sku, named.order, store == Books.Hillapay ? named.amount : product.Rial);
    }

    static Payment? Find(Books books, string store, Named named) =>
        store == Books.Web ? throw Refusal.NotFound
        : named.receipt != "" ? books.ByReceipt(store, named.receipt)
        : store == Books.Hillapay ? books.ByReference(store, named.order) : books.Latest(store, named.Who, named.sku);

    static Payment In(PaymentState state, Payment? payment) =>
        payment == null ? throw Refusal.NotFound : payment.State == state ? payment : throw new Refusal(409, "Server/BadRequest");

    static object Told(World world, Payment payment) => new
    {
        state = payment.State, sku = payment.Sku, order = payment.Reference, receipt = payment.Receipt, amount = payment.Rial,
        signature = payment is { Store: Books.Bazaar, State: PaymentState.Paid } ? Sign(world, $"{payment.Sku}:{payment.Receipt}") : "",
    };

    static string Sign(World world, string purchase)
    {
        using var key = Key(world);
        return Convert.ToBase64String(key.SignData(Encoding.UTF8.GetBytes(purchase), HashAlgorithmName.SHA256, RSASignaturePadding.Pkcs1));
    }

    /// <summary>Made at first need: that takes a while.</summary>
    static RSA Key(World world) => world.Do(db =>
    {
        var key = RSA.Create(2048);
        if (db.One<byte[]>($"select pair from payment_key") is { } pair) key.ImportPkcs8PrivateKey(pair, out _);
        else db.Run($"insert into payment_key values (1, {key.ExportPkcs8PrivateKey()})");
        return key;
    });
}
