using Wemble.Inventory;

namespace Wemble.Level;

/// <summary>Everything that the player gets for a win. The win dialog shows it.</summary>
/// <param name="MainPrize">The large prize above the card: a star, or in a tournament the cups or the collected items.</param>
/// <param name="EventCurrency">Null if no event collects a currency now.</param>
sealed record Winnings(Prize MainPrize, Prize Coins, Prize? EventCurrency)
{
    /// <summary>The number of the level that was won, as the player sees it.</summary>
    public int LevelNumber { get; init; }

    /// <summary>The rewards that are added to the stock when all steps of the dialog were shown. Steps can add more.</summary>
    public List<Debt> RewardsToCredit { get; } = [];

    public IEnumerable<Prize> All => EventCurrency == null ? [MainPrize, Coins] : [MainPrize, Coins, EventCurrency];
}
