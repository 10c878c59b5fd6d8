using Wemble.Level;

namespace Wemble.DevTools;

/// <summary>
/// What a player has: the next level to play, and their stock. Tests compare it before and after a start, to see that nothing got lost.
/// </summary>
public sealed record Belongings(
    int Level, int Coins, int Stars, int Hearts, int Rockets, int Bombs, int Pinwheels, int Trowels, int Rakes, int WaterPipes,
    int Blossoms)
{
    /// <summary>What is in the stock now.</summary>
    public static Belongings Now => Count(_ => 0, heartsToLose: 0);

    /// <summary>
    /// What the player must have after the next start if the game is killed now. Rewards that aren't in the stock yet are credited then. If
    /// the player has begun to play a level, they lose a heart.
    /// </summary>
    public static Belongings AtNextStart => Count(MainContainer.OwedRewards.AmountLeft, heartsToLose: GameLoopPref.CanDecreaseMove ? 1 : 0);

    /// <param name="owed">Returns the amount of a reward that is earned, but not yet in the stock.</param>
    /// <param name="heartsToLose">1 if the player loses a heart for a level that they have begun and not ended.</param>
    static Belongings Count(Func<RewardType, int> owed, int heartsToLose)
    {
        var stock = MainContainer.MetaInventory;

        // Endless hearts also fill up the normal ones, and no heart is lost while they last.
        bool hasEndlessHearts = owed(RewardType.InfiniteHeart) > 0 || stock.HeartInfinitActive;
        int hearts = hasEndlessHearts ? stock.GetMaxHeart() : Math.Max(0, stock.Heart - heartsToLose);
        return new(
            stock.LastLevel,
            stock.CurrentCoin + owed(RewardType.Coin),
            stock.CurrentStar + owed(RewardType.Star),
            hearts,
            stock.Rocket + owed(RewardType.Rocket),
            stock.Bomb + owed(RewardType.Bomb),
            stock.Disco + owed(RewardType.Pinwheel),  // the stock calls pinwheels disco balls
            stock.Trowel + owed(RewardType.Trowel),
            stock.Rake + owed(RewardType.Rake),
            stock.WaterPipe + owed(RewardType.WaterPipe),
            Blossoms: CurrencyCollectionPref.CurrencyCollectedPoint + owed(RewardType.CollectableCurrency));
    }
}
