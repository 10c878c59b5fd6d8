namespace Wemble.Online;

/// <summary>The player's stock, as it is sent to the main server. The members are sent in this order.</summary>
public sealed record Statistics(
    int Coin, int Star, int StarsWeShouldPayToUser,
    int Rocket, int Bomb, int Disco, int Rake, int Trowel, int WaterPipe, int Heart, int Booster5ExtraMoves,
    DateTimeOffset HeartLastTime, float HeartInfiniteTimeInMinute, DateTimeOffset HeartInfiniteStartTime, bool HeartInfiniteActive,
    float RocketInfiniteDuration, DateTimeOffset RocketInfiniteStartTime, bool RocketInfiniteActive,
    float BombInfiniteDuration, DateTimeOffset BombInfiniteStartTime, bool BombInfiniteActive,
    float PinwheelInfiniteDuration, DateTimeOffset PinwheelInfiniteStartTime, bool PinwheelInfiniteActive, int CurrencyCollected)
{
    public static Statistics CollectData()
    {
        var stock = MainContainer.MetaInventory;
        // The values are in the order of the record's members, and have nearly the same names. "Disco" is the pinwheel.
        return new(
            stock.CurrentCoin, stock.CurrentStar, stock.StarsWeShouldPayToUser,
            stock.Rocket, stock.Bomb, stock.Disco, stock.Rake, stock.Trowel, stock.WaterPipe, stock.Heart, stock.Booster5ExtraMoves,
            stock.HeartLastTime, stock.HeartInfinitTimeInMinute, stock.HeartInfinitStartTime, stock.HeartInfinitActive,
            stock.RocketInfinitDuration, stock.RocketInfinitStartTime, stock.RocketInfinitActive,
            stock.BombInfinitDuration, stock.BombInfinitStartTime, stock.BombInfinitActive,
            stock.PinwheelInfinitDuration, stock.PinwheelInfinitStartTime, stock.PinwheelInfinitActive,
            CurrencyCollected: 0);  // the game doesn't report this value
    }
}
