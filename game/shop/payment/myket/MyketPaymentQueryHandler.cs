namespace Wemble.Shop;

/// <summary>Asks the store Myket for the names and prices of products.</summary>
sealed class MyketPaymentQueryHandler(IMyketBilling billing) : IQueryHandler
{
    readonly PendingReply<QueryResult> reply = new(billing);

    public void RegisterListeners()
    {
        billing.QuerySucceeded += OnSucceeded;
        billing.QueryFailed += OnFailed;
    }

    public void UnRegisterListeners()
    {
        billing.QuerySucceeded -= OnSucceeded;
        billing.QueryFailed -= OnFailed;
    }

    public Task<QueryResult> QueryInternal(IReadOnlyList<string> productIds) =>
        reply.WaitFor(() => billing.QuerySkuDetails(productIds), resultIfSilent: new(null, "No answer."));

    void OnSucceeded(StoreProduct[] products)
    {
        Run.Current.Note($"Skus Count {products.Length}");
        reply.SetReply(StorePrice.Read(products, StorePrice.Toman));
    }

    void OnFailed(string error) => reply.SetReply(new(null, error));
}
