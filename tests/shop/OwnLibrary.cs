using System.Globalization;
using Wemble.LocalServices;
using Wemble.Shop;

namespace Wemble.Tests.Shop;

/// <summary>
/// All three stores' libraries, written from their interfaces alone. Whoever is asked pays. The payments stand in the stores' books,
/// where the game has them verified.
/// </summary>
sealed class OwnLibrary(World world) : IMyketBilling, IHillapaySdk, IBazaarClient
{
    readonly Queue<Action> unsaid = [];

    public event Action? BillingSupported;
    public event Action<StoreProduct[]>? QuerySucceeded;
    public event Action<StoreReceipt>? PurchaseSucceeded, ConsumeSucceeded;
    public event Action<string>? ConsumeFailed;

    event Action<string>? IMyketBilling.BillingNotSupported { add { } remove { } }
    event Action<string>? IMyketBilling.QueryFailed { add { } remove { } }
    event Action<string>? IMyketBilling.PurchaseFailed { add { } remove { } }

    /// <summary>It does what it is told, and says so only once this is over.</summary>
    public bool IsSilent
    {
        get;
        set
        {
            field = value;
            while (!value && unsaid.TryDequeue(out var what)) what();
        }
    }

    void Say(Action what)
    {
        if (IsSilent) unsaid.Enqueue(what);
        else what();
    }

    Task<T> Say<T>(T what)
    {
        var answer = new TaskCompletionSource<T>();
        Say(() => answer.SetResult(what));
        return answer.Task;
    }

    StoreReceipt Sell(string store, string sku, string order = "") =>
        new(sku, Books.Of(world, books => books.Pay(books.Open(store, "", sku, order, rial: 99_000))).Receipt);

    /// <returns>Null: there was nothing to consume.</returns>
    StoreReceipt? Consume(string store, Predicate<Payment> which) => Books.Of(world, books =>
        books.All().Find(payment => payment.Store == store && payment.State == PaymentState.Paid && which(payment)) is { } paid ? new StoreReceipt(paid.Sku, books.Consume(paid).Receipt) : null);

    void IMyketBilling.Init(string publicKey) => BillingSupported!();
    void IMyketBilling.QuerySkuDetails(IReadOnlyList<string> skus) => QuerySucceeded!([]);

    void IMyketBilling.PurchaseProduct(string sku)
    {
        var sold = Sell(Books.Myket, sku);
        Say(() => PurchaseSucceeded!(sold));
    }

    void IMyketBilling.ConsumeProduct(string sku)
    {
        var consumed = Consume(Books.Myket, payment => payment.Sku == sku);
        Say(() =>
        {
            if (consumed != null) ConsumeSucceeded!(consumed);
            else ConsumeFailed!("It isn't owned.");
        });
    }

    void IHillapaySdk.Payment(IHillapayReceiver receiver, long amount, long orderId, string productId)
    {
        string receipt = Sell(Books.Hillapay, productId, orderId.ToString(CultureInfo.InvariantCulture)).Token;
        Say(() => receiver.paymentResult($$"""{"is_success":true,"transaction_id":"{{receipt}}","order_id":{{orderId}},"return_amount":"{{amount}}"}"""));
    }

    void IHillapaySdk.Verify(IHillapayReceiver receiver, string ipgModel)
    {
        bool isConsumed = Consume(Books.Hillapay, payment => ipgModel.Contains(payment.Receipt, StringComparison.Ordinal)) != null;
        Say(() =>
        {
            if (isConsumed) receiver.verifyResult(ipgModel);
            else receiver.failedSDK("{}");
        });
    }

    bool IHillapaySdk.IsSuccessfulPayment(string ipgModel) => true;
    bool IHillapaySdk.IsSuccessfulVerify(string verifyModel) => true;

    Task<bool> IBazaarClient.Connect(string publicKey) => Task.FromResult(true);
    Task<StoreProduct[]?> IBazaarClient.GetSkuDetails(string productIds) => Task.FromResult<StoreProduct[]?>([]);
    Task<StoreReceipt?> IBazaarClient.Purchase(string productId) => Say<StoreReceipt?>(Sell(Books.Bazaar, productId));
    Task<bool> IBazaarClient.Consume(string purchaseToken) => Say(Consume(Books.Bazaar, payment => payment.Receipt == purchaseToken) != null);
}
