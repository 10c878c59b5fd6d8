namespace Wemble.Online;

/// <summary>The player's stock as the server is told it, member by member in this order.</summary>
public sealed record Statistics(
    int Coin, int Star, int StarsWeShouldPayToUser, int Rocket, int Bomb, int Disco, int Rake, int Trowel, int WaterPipe, int Heart, int Booster5ExtraMoves,
    DateTimeOffset HeartLastTime, float HeartInfiniteTimeInMinute, DateTimeOffset HeartInfiniteStartTime, bool HeartInfiniteActive,
    float RocketInfiniteDuration, DateTimeOffset RocketInfiniteStartTime, bool RocketInfiniteActive,
    float BombInfiniteDuration, DateTimeOffset BombInfiniteStartTime, bool BombInfiniteActive,
    float PinwheelInfiniteDuration, DateTimeOffset PinwheelInfiniteStartTime, bool PinwheelInfiniteActive, int CurrencyCollected)
{
    public static Statistics CollectData()
    {
        var has = MainContainer.MetaInventory;
        return new(has.CurrentCoin, has.CurrentStar, has.StarsWeShouldPayToUser, has.Rocket, has.Bomb, has.Disco, has.Rake, has.Trowel, has.WaterPipe, has.Heart, has.Booster5ExtraMoves,
            has.HeartLastTime, has.HeartInfinitTimeInMinute, has.HeartInfinitStartTime, has.HeartInfinitActive,
            has.RocketInfinitDuration, has.RocketInfinitStartTime, has.RocketInfinitActive,
            has.BombInfinitDuration, has.BombInfinitStartTime, has.BombInfinitActive,
            has.PinwheelInfinitDuration, has.PinwheelInfinitStartTime, has.PinwheelInfinitActive, CurrencyCollected: 0);
    }
}
