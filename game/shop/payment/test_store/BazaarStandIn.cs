using System.Security.Cryptography;
using System.Text;

namespace Wemble.Shop;

/// <summary>The stand-in for the Cafe Bazaar library.</summary>
sealed class BazaarStandIn(TestStore store) : IBazaarClient
{
    const string StoreName = "bazaar";

    string publicKey = "";

    /// <param name="publicKey">If it is empty, the test store's own key is used.</param>
    public async Task<bool> Connect(string publicKey)
    {
        this.publicKey = publicKey;
        return await store.Call(StoreStep.Connect, TestStore.Connect) != null;
    }

    public Task<StoreProduct[]?> GetSkuDetails(string productIds) =>
        store.Call(StoreStep.Query, () => TestStore.Products(StoreName, productIds.Split(',', StringSplitOptions.RemoveEmptyEntries)));

    public async Task<StoreReceipt?> Purchase(string productId)
    {
        var purchase = await store.Call(StoreStep.Purchase, () => store.Buy(StoreName, productId));
        purchase = await CheckSignature(purchase);
        return purchase?.ReceiptForGame;
    }

    public async Task<bool> Consume(string purchaseToken) =>
        await store.Call(StoreStep.Consume, () => TestStore.Consume(StoreName, purchaseToken)) != null;

    public bool IsSheetOpen => store.IsSheetOpen;
    public Task<PurchaseResult>? AskAbout(Order order) => store.AskAbout(StoreName, order, CheckSignature);

    /// <summary>Checks that the store has signed a paid purchase.</summary>
    /// <returns>The purchase. Null if it is paid, but its signature is wrong or can't be checked.</returns>
    async Task<StorePurchase?> CheckSignature(StorePurchase? purchase)
    {
        if (purchase is not { state: StoreState.Paid }) return purchase;
        string? keyText = await GetPublicKey();
        if (keyText == null) return null;
        using var key = RSA.Create();
        key.ImportSubjectPublicKeyInfo(Convert.FromBase64String(keyText), out _);
        byte[] signed = Encoding.UTF8.GetBytes($"{purchase.sku}:{purchase.receipt}");
        byte[] signature = Convert.FromBase64String(purchase.signature);
        bool isValid = key.VerifyData(signed, signature, HashAlgorithmName.SHA256, RSASignaturePadding.Pkcs1);
        return isValid ? purchase : null;
    }

    /// <summary>Gets the key from the settings. If they have none, asks the test store, which replaces Cafe Bazaar here.</summary>
    Task<string?> GetPublicKey()
    {
        bool hasKeyInSettings = publicKey != "";
        return hasKeyInSettings ? Task.FromResult<string?>(publicKey) : TestStore.PublicKey();
    }
}
