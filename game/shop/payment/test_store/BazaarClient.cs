using System.Security.Cryptography;
using System.Text;

namespace Wemble.Shop;

sealed class BazaarClient(TestStore store) : IBazaarClient
{
    const string Name = "bazaar";

    string publicKey = "";

    /// <param name="publicKey">Empty: the test store's own.</param>
    public async Task<bool> Connect(string publicKey)
    {
        this.publicKey = publicKey;
        return await store.Call(StoreStep.Connect, TestStore.Connect) != null;
    }

    public Task<StoreProduct[]?> GetSkuDetails(string productIds) =>
        store.Call(StoreStep.Query, () => TestStore.Products(Name, productIds.Split(',', StringSplitOptions.RemoveEmptyEntries)));

    public async Task<StoreReceipt?> Purchase(string productId) => (await Checked(await store.Call(StoreStep.Purchase, () => store.Buy(Name, productId))))?.Told;

    public async Task<bool> Consume(string purchaseToken) => await store.Call(StoreStep.Consume, () => TestStore.Consume(Name, purchaseToken)) != null;

    public bool IsAskingHere => store.IsAskingHere;
    public Task<PurchaseResult>? Ask(Order order) => store.Ask(Name, order, Checked);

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
