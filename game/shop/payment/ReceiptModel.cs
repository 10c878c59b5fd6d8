namespace Wemble.Shop;

/// <summary>Travels from a store's purchase to its verifier, where a product and a token say all.</summary>
sealed record ReceiptModel(string ProductId, string PurchaseToken)
{
    public static string Of(Order order) => StoredJson.Write(new ReceiptModel(order.Model.ProductId, order.Receipt!.PurchaseToken));
    public static ReceiptModel Read(string payload) => StoredJson.Read<ReceiptModel>(payload)!;
}
