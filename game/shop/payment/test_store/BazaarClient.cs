using System.Security.Cryptography;
using System.Text;

namespace Wemble.Shop;

/// <summary>Stands in for the store's billing client. It hands out no purchase whose signature is wrong. Null is any status but success.</summary>
/// <param name="publicKey">In Base64; empty: the test store's own.</param>
sealed class BazaarClient(TestStore store, string publicKey)
{
    const string Name = "bazaar";

    public async Task<bool> Connect() => await store.Call(StoreStep.Connect, TestStore.Connect) != null;

    /// <param name="productIds">Each followed by a comma.</param>
    public Task<StoreProduct[]?> GetSkuDetails(string productIds) =>
        store.Call(StoreStep.Query, () => TestStore.Products(Name, productIds.Split(',', StringSplitOptions.RemoveEmptyEntries)));

    /// <summary>Ends when the store answers. Still unpaid: the player has cancelled.</summary>
    public async Task<StorePurchase?> Purchase(string productId)
    {
        var answer = new TaskCompletionSource<StorePurchase?>();
        store.Do(StoreStep.Purchase, () => store.Buy(Name, productId), purchase => answer.TrySetResult(purchase));
        return await Checked(await answer.Task);
    }

    public async Task<bool> Consume(string purchaseToken) => await store.Call(StoreStep.Consume, () => TestStore.Consume(Name, purchaseToken)) != null;

    public bool CanBeAsked => store.CanBeAsked;

    public async Task<StorePurchase?> Ask(Order order) => await Checked(await store.Ask(Name, order));

    async Task<StorePurchase?> Checked(StorePurchase? purchase)
    {
        if (purchase is not { state: StoreState.Paid }) return purchase;
        if ((publicKey == "" ? await TestStore.PublicKey() : publicKey) is not { } known) return null;
        using var key = RSA.Create();
        key.ImportSubjectPublicKeyInfo(Convert.FromBase64String(known), out _);
        byte[] signed = Encoding.UTF8.GetBytes($"{purchase.sku}:{purchase.receipt}");
        return key.VerifyData(signed, Convert.FromBase64String(purchase.signature), HashAlgorithmName.SHA256, RSASignaturePadding.Pkcs1) ? purchase : null;
    }
}
