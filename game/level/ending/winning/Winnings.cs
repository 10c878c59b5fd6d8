using Wemble.Inventory;

namespace Wemble.Level;

/// <summary>All that the win's dialog shows and pays.</summary>
/// <param name="Crown">The large one above the card: the star, or a tournament's cups.</param>
/// <param name="Currency">Of a running event; null without one, or where none was collected.</param>
sealed record Winnings(Prize Crown, Prize Coins, Prize? Currency)
{
    /// <summary>The level that was won, as the player knows it.</summary>
    public int LevelNumber { get; init; }

    /// <summary>Steps may add to them; all are credited when the last one is over.</summary>
    public List<Debt> Debts { get; } = [];

    public IEnumerable<Prize> All => Currency == null ? [Crown, Coins] : [Crown, Coins, Currency];
}
