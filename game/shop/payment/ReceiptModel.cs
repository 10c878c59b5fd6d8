namespace Wemble.Shop;

/// <summary>
/// What a store's verifier needs to check a payment. For stores that need no more than the product and the purchase token.
/// </summary>
sealed record ReceiptModel(string ProductId, string PurchaseToken)
{
    public static string PayloadFor(Order order) => StoredJson.Write(new ReceiptModel(order.Model.ProductId, order.Receipt!.PurchaseToken));
    public static ReceiptModel Read(string payload) => StoredJson.Read<ReceiptModel>(payload)!;
}
