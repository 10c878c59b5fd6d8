using Wemble.Inventory;

namespace Wemble.Shop;

/// <summary>
/// The older code for payments on the web, with its own list of unfinished payments. The game doesn't use it any more; only tests and the
/// stage do.
/// </summary>
public sealed class ZarinpalMarket(Run run)
{
    // SAVE: don't change this key or the names in the list.
    const string Key = "UnattendedTransactions";

    sealed record TransactionDetail(string token, string sku, IReadOnlyList<RewardItem> rewards);
    sealed record TransactionData(List<TransactionDetail> unattendedTransactions);

    public event Action<BaseMarket.MarketResponse>? OnPurchaseSuccess, OnConsumeSuccess;
    public event Action? OnPurchaseFailed, OnConsumeFailed;

    List<TransactionDetail> LoadPending()
    {
        string? text = run.Get<Prefs>().TextOrNull(Key);
        if (text == null) return [];
        return RemoteEntry.Parse<TransactionData>(text)?.unattendedTransactions ?? [];
    }

    void SavePending(IEnumerable<TransactionDetail> payments)
    {
        run.Get<Prefs>().Set(Key, StoredJson.Write(new TransactionData([.. payments])));
        run.Get<Prefs>().Save();
    }

    public void Purchase(BaseMarket.MarketRequest request)
    {
        run.Note($"[ZarinpalMarket] Purchase {request.Sku}");
        bool isServerReachable = NetUtil.IsReachable(ServerAddresses.Of(ZarinPalPaymentConfig.Current.baseUrl));
        if (!isServerReachable || !OpenPaymentPage(request)) OnPurchaseFailed?.Invoke();
    }

    /// <returns>False if no browser has opened.</returns>
    bool OpenPaymentPage(BaseMarket.MarketRequest request)
    {
        string token = ZarinPalPaymentConfig.NewToken();
        var pending = LoadPending();
        var product = request.ModelV2 ?? request.Model?.AsSingle();  // callers set only one of the two models
        pending.Add(new(token, request.Sku, product?.Goods ?? []));
        SavePending(pending);  // Consume() reads the payment from there, even after a restart of the game
        return run.Get<DeepLinkUtility>().OpenUrlForPurchase(request.Sku, token, OnReturned);

        void OnReturned(string link)
        {
            string sku = DeepLinkUtility.GetPurchasedSkuAndPurchaseTimeFromLink(link).Sku;
            if (sku.Length > 0) OnPurchaseSuccess?.Invoke(new(sku, token));
            else OnPurchaseFailed?.Invoke();
        }
    }

    public Task Consume(BaseMarket.MarketRequest request) => request.ManualConsume ? ConsumeAllAndGiveGoods() : ConsumeLast();

    /// <summary>Consumes all unfinished payments, and gives the player their goods.</summary>
    async Task ConsumeAllAndGiveGoods()
    {
        foreach (var payment in LoadPending()) await Consume(payment, givesGoods: true);
    }

    /// <summary>Consumes the last payment. The caller gives the player the goods.</summary>
    async Task ConsumeLast()
    {
        var pending = LoadPending();
        if (pending.Count > 0) await Consume(pending[^1], givesGoods: false);
    }

    Task Consume(TransactionDetail payment, bool givesGoods) =>
        DeepLinkUtility.consumePayment(payment.token,
            onSuccess: () => OnConsumed(payment, givesGoods),
            onFailed: () => OnFailed(payment));

    void OnConsumed(TransactionDetail payment, bool givesGoods)
    {
        RemovePending(payment);
        if (givesGoods) MainContainer.OwedRewards.Owe(source: null, payment.rewards).CreditAll();
        OnConsumeSuccess?.Invoke(new(payment.sku, payment.token));
    }

    void OnFailed(TransactionDetail payment)
    {
        RemovePending(payment);
        OnConsumeFailed?.Invoke();
    }

    void RemovePending(TransactionDetail payment) => SavePending(LoadPending().Where(other => other.token != payment.token));
}
