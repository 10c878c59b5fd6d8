using Wemble.Inventory;

namespace Wemble.Shop;

/// <summary>The older twin of the web payment, with a list of pending payments of its own. Only the stage runs it.</summary>
public sealed class ZarinpalMarket(Run run)
{
    // SAVE: the name, and the form of the list.
    const string Key = "UnattendedTransactions";

    sealed record TransactionDetail(string token, string sku, IReadOnlyList<RewardItem> rewards);
    sealed record TransactionData(List<TransactionDetail> unattendedTransactions);

    public event Action<BaseMarket.MarketResponse>? OnPurchaseSuccess, OnConsumeSuccess;
    public event Action? OnPurchaseFailed, OnConsumeFailed;

    List<TransactionDetail> Pending => run.Get<Prefs>().TextOrNull(Key) is { } text ? RemoteEntry.Parse<TransactionData>(text)?.unattendedTransactions ?? [] : [];

    void Keep(IEnumerable<TransactionDetail> pending)
    {
        run.Get<Prefs>().Set(Key, StoredJson.Write(new TransactionData([.. pending])));
        run.Get<Prefs>().Save();
    }

    public void Purchase(BaseMarket.MarketRequest request)
    {
        run.Note($"[ZarinpalMarket] Purchase {request.Sku}");
        if (!NetUtil.IsReachable(ServerAddresses.Of(ZarinPalPaymentConfig.Current.baseUrl)) || !OpenPage(request)) OnPurchaseFailed?.Invoke();
    }

    bool OpenPage(BaseMarket.MarketRequest request)
    {
        string token = ZarinPalPaymentConfig.NewToken();
        Keep([.. Pending, new(token, request.Sku, (request.ModelV2 ?? request.Model?.AsSingle())?.Goods ?? [])]);
        return run.Get<DeepLinkUtility>().OpenUrlForPurchase(request.Sku, token, link =>
        {
            if (DeepLinkUtility.GetPurchasedSkuAndPurchaseTimeFromLink(link).Sku is { Length: > 0 } sku) OnPurchaseSuccess?.Invoke(new(sku, token));
            else OnPurchaseFailed?.Invoke();
        });
    }

    public async Task Consume(BaseMarket.MarketRequest request)
    {
        foreach (var payment in request.ManualConsume ? Pending : Pending.TakeLast(1))
            await DeepLinkUtility.consumePayment(payment.token, () => Consumed(payment, credits: request.ManualConsume), () =>
            {
                Drop(payment);
                OnConsumeFailed?.Invoke();
            });
    }

    void Consumed(TransactionDetail payment, bool credits)
    {
        Drop(payment);
        if (credits) MainContainer.OwedRewards.Owe(null, payment.rewards).CreditAll();
        OnConsumeSuccess?.Invoke(new(payment.sku, payment.token));
    }

    void Drop(TransactionDetail payment) => Keep(Pending.Where(other => other.token != payment.token));
}
