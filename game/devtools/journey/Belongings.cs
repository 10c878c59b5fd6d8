using Wemble.Level;

namespace Wemble.DevTools;

/// <summary>What a player has: how far they are, and their stock.</summary>
public sealed record Belongings(int Level, int Coins, int Stars, int Hearts, int Rockets, int Bombs, int Pinwheels, int Trowels, int Rakes, int WaterPipes, int Blossoms)
{
    /// <summary>In the stock.</summary>
    public static Belongings Now => Count(_ => 0, heartsDue: 0);

    /// <summary>What they must find at the next start if the game is killed here: with all that is on its way to them, without the heart of a level that has begun.</summary>
    public static Belongings Due => Count(MainContainer.OwedRewards.Left, GameLoopPref.CanDecreaseMove ? 1 : 0);

    static Belongings Count(Func<RewardType, int> owed, int heartsDue)
    {
        var stock = MainContainer.MetaInventory;
        // Endless hearts fill them up, and a level costs none meanwhile.
        int hearts = owed(RewardType.InfiniteHeart) > 0 || stock.HeartInfinitActive ? stock.GetMaxHeart() : Math.Max(0, stock.Heart - heartsDue);
        return new(stock.LastLevel,
            stock.CurrentCoin + owed(RewardType.Coin), stock.CurrentStar + owed(RewardType.Star), hearts,
            stock.Rocket + owed(RewardType.Rocket), stock.Bomb + owed(RewardType.Bomb), stock.Disco + owed(RewardType.Pinwheel),
            stock.Trowel + owed(RewardType.Trowel), stock.Rake + owed(RewardType.Rake), stock.WaterPipe + owed(RewardType.WaterPipe),
            CurrencyCollectionPref.CurrencyCollectedPoint + owed(RewardType.CollectableCurrency));
    }
}
