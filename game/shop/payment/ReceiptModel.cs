namespace Wemble.Shop;

/// <summary>Travels from a store's purchase to its verifier, where a product and a token say all.</summary>
sealed record ReceiptModel(string ProductId, string PurchaseToken)
{
    public static PurchaseSuccessModel PaymentOf(StorePurchase purchase) => new(StoredJson.Write(new ReceiptModel(purchase.sku, purchase.receipt)), new(purchase.receipt));
    public static ReceiptModel Read(string payload) => StoredJson.Read<ReceiptModel>(payload)!;
}
