namespace Wemble.Shop;

/// <summary>What all stores' libraries share.</summary>
public interface IStoreSdk
{
    /// <summary>A sheet of its own lies in the game's window: the player may look at it for as long as they like.</summary>
    bool IsAskingHere => false;

    /// <summary>What became of an order. Null: the library has no such question, and a payment whose answer finds the game killed may be lost.</summary>
    Task<PurchaseResult>? Ask(Order order) => null;
}

/// <param name="price">As the store writes it.</param>
public sealed record StoreProduct(string sku, string title, string price);

/// <param name="Token">Names this payment and no other.</param>
public sealed record StoreReceipt(string ProductId, string Token);
