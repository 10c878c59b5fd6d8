using Wemble.Inventory;

namespace Wemble.Shop;

/// <summary>A settled order.</summary>
/// <param name="Debt">Its goods, owed already: hand it to a reward dialog, or credit it.</param>
/// <param name="IsFirst">The player had never paid before.</param>
public sealed record Sale(PurchaseModel Model, Debt Debt, bool IsFirst);
