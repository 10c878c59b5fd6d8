namespace Wemble.Shop;

sealed class MyketPaymentQueryHandler(IMyketBilling billing) : IQueryHandler
{
    readonly Pending<QueryResult> pending = new(billing);

    public void RegisterListeners()
    {
        billing.QuerySucceeded += Succeeded;
        billing.QueryFailed += Failed;
    }

    public void UnRegisterListeners()
    {
        billing.QuerySucceeded -= Succeeded;
        billing.QueryFailed -= Failed;
    }

    public Task<QueryResult> QueryInternal(IReadOnlyList<string> productIds) => pending.For(() => billing.QuerySkuDetails(productIds), new(null, "No answer."));

    void Succeeded(StoreProduct[] products)
    {
        Run.Current.Note($"Skus Count {products.Length}");
        pending.Answer(StorePrice.Read(products, StorePrice.Toman));
    }

    void Failed(string error) => pending.Answer(new(null, error));
}
