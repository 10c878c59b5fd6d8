namespace Wemble.Shop;

/// <summary>What the libraries of all stores have in common.</summary>
public interface IStoreSdk
{
    /// <summary>
    /// Whether the store's payment sheet is open in the game's window. The player may look at it for as long as they like.
    /// </summary>
    bool IsSheetOpen => false;

    /// <summary>Asks the store whether an order was paid.</summary>
    /// <returns>
    /// Null if the library can't ask that. Then a payment may be lost if the game is closed before the store's reply comes.
    /// </returns>
    Task<PurchaseResult>? AskAbout(Order order) => null;
}

/// <param name="price">The price with its currency, as the store writes it.</param>
public sealed record StoreProduct(string sku, string title, string price, string description = "");

/// <param name="Token">Identifies the payment. No other payment has the same token.</param>
public sealed record StoreReceipt(string ProductId, string Token);
