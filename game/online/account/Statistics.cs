namespace Wemble.Online;

/// <summary>The player's stock, as it is sent to the main server. The members are sent in this order.</summary>
/// <param name="CurrencyCollected">Always 0.</param>
public sealed record Statistics(
    int Coin, int Star, int StarsWeShouldPayToUser,
    int Rocket, int Bomb, int Disco, int Rake, int Trowel, int WaterPipe, int Heart, int Booster5ExtraMoves,
    DateTimeOffset HeartLastTime, float HeartInfiniteTimeInMinute, DateTimeOffset HeartInfiniteStartTime, bool HeartInfiniteActive,
    float RocketInfiniteDuration, DateTimeOffset RocketInfiniteStartTime, bool RocketInfiniteActive,
    float BombInfiniteDuration, DateTimeOffset BombInfiniteStartTime, bool BombInfiniteActive,
    float PinwheelInfiniteDuration, DateTimeOffset PinwheelInfiniteStartTime, bool PinwheelInfiniteActive, int CurrencyCollected = 0)
{
    public static Statistics CollectData()
    {
        var stock = MainContainer.MetaInventory;
        return new(
            Coin: stock.CurrentCoin,
            Star: stock.CurrentStar,
            StarsWeShouldPayToUser: stock.StarsWeShouldPayToUser,
            Rocket: stock.Rocket,
            Bomb: stock.Bomb,
            Disco: stock.Disco,
            Rake: stock.Rake,
            Trowel: stock.Trowel,
            WaterPipe: stock.WaterPipe,
            Heart: stock.Heart,
            Booster5ExtraMoves: stock.Booster5ExtraMoves,
            HeartLastTime: stock.HeartLastTime,
            HeartInfiniteTimeInMinute: stock.HeartInfinitTimeInMinute,
            HeartInfiniteStartTime: stock.HeartInfinitStartTime,
            HeartInfiniteActive: stock.HeartInfinitActive,
            RocketInfiniteDuration: stock.RocketInfinitDuration,
            RocketInfiniteStartTime: stock.RocketInfinitStartTime,
            RocketInfiniteActive: stock.RocketInfinitActive,
            BombInfiniteDuration: stock.BombInfinitDuration,
            BombInfiniteStartTime: stock.BombInfinitStartTime,
            BombInfiniteActive: stock.BombInfinitActive,
            PinwheelInfiniteDuration: stock.PinwheelInfinitDuration,
            PinwheelInfiniteStartTime: stock.PinwheelInfinitStartTime,
            PinwheelInfiniteActive: stock.PinwheelInfinitActive);
    }
}
