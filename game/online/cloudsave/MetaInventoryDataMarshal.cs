namespace Wemble.Online;

/// <summary>The part of the cloud save with the player's stock. SAVE: don't change the fields or their order.</summary>
public sealed class MetaInventoryDataMarshal : IDataMarshal<MetaInventoryDataMarshal>
{
    public int Coin, Star, StarsWeShouldPayToUser, LastLevel, Rocket, Bomb, Disco, Rake, Trowel, WaterPipe, Heart, Booster5ExtraMoves;
    public DateTimeOffset HeartLastTime;
    public float HeartInfiniteTimeInMinute;
    public DateTimeOffset HeartInfiniteStartTime;
    public bool HeartInfiniteActive;
    public float RocketInfiniteDuration;
    public DateTimeOffset RocketInfiniteStartTime;
    public bool RocketInfiniteActive;
    public float BombInfiniteDuration;
    public DateTimeOffset BombInfiniteStartTime;
    public bool BombInfiniteActive;
    public float PinwheelInfiniteDuration;
    public DateTimeOffset PinwheelInfiniteStartTime;
    public bool PinwheelInfiniteActive;
    public int CurrencyCollected;

    public string GetKey() => nameof(MetaInventoryDataMarshal);

    /// <summary>Copies the player's stock into this object, which is then saved as text.</summary>
    public Task<MetaInventoryDataMarshal> BackupData()
    {
        var stock = MainContainer.MetaInventory;
        Coin = stock.CurrentCoin;
        Star = stock.CurrentStar;
        StarsWeShouldPayToUser = stock.StarsWeShouldPayToUser;
        LastLevel = stock.LastLevel;
        Rocket = stock.Rocket;
        Bomb = stock.Bomb;
        Disco = stock.Disco;
        Rake = stock.Rake;
        Trowel = stock.Trowel;
        WaterPipe = stock.WaterPipe;
        Booster5ExtraMoves = stock.Booster5ExtraMoves;
        Heart = stock.Heart;
        HeartLastTime = stock.HeartLastTime;
        HeartInfiniteActive = stock.HeartInfinitActive;
        HeartInfiniteStartTime = stock.HeartInfinitStartTime;
        HeartInfiniteTimeInMinute = stock.HeartInfinitTimeInMinute;
        RocketInfiniteActive = stock.RocketInfinitActive;
        RocketInfiniteStartTime = stock.RocketInfinitStartTime;
        RocketInfiniteDuration = stock.RocketInfinitDuration;
        BombInfiniteActive = stock.BombInfinitActive;
        BombInfiniteStartTime = stock.BombInfinitStartTime;
        BombInfiniteDuration = stock.BombInfinitDuration;
        PinwheelInfiniteActive = stock.PinwheelInfinitActive;
        PinwheelInfiniteStartTime = stock.PinwheelInfinitStartTime;
        PinwheelInfiniteDuration = stock.PinwheelInfinitDuration;
        CurrencyCollected = CurrencyCollectionPref.CurrencyCollectedPoint;
        return Task.FromResult(this);
    }

    public Task RestoreData(MetaInventoryDataMarshal data)
    {
        var stock = MainContainer.MetaInventory;
        stock.CurrentCoin = data.Coin;
        stock.CurrentStar = data.Star;
        stock.StarsWeShouldPayToUser = data.StarsWeShouldPayToUser;
        stock.LastLevel = Math.Max(1, data.LastLevel);
        stock.Rocket = data.Rocket;
        stock.Bomb = data.Bomb;
        stock.Disco = data.Disco;  // the pinwheels
        stock.Rake = data.Rake;
        stock.Trowel = data.Trowel;
        stock.WaterPipe = data.WaterPipe;
        stock.Booster5ExtraMoves = data.Booster5ExtraMoves;

        stock.RestoreHearts(
            data.Heart, EpochIfMissing(data.HeartLastTime),
            data.HeartInfiniteActive, EpochIfMissing(data.HeartInfiniteStartTime), data.HeartInfiniteTimeInMinute);
        stock.InfiniteBoosters[0].Restore(
            data.RocketInfiniteActive, EpochIfMissing(data.RocketInfiniteStartTime), data.RocketInfiniteDuration);
        stock.InfiniteBoosters[1].Restore(
            data.BombInfiniteActive, EpochIfMissing(data.BombInfiniteStartTime), data.BombInfiniteDuration);
        stock.InfiniteBoosters[2].Restore(
            data.PinwheelInfiniteActive, EpochIfMissing(data.PinwheelInfiniteStartTime), data.PinwheelInfiniteDuration);
        CurrencyCollectionPref.CurrencyCollectedPoint = data.CurrencyCollected;
        return Task.CompletedTask;
    }

    /// <summary>If a time is missing in the cloud save, it is read as the year 1, which is too early to be stored.</summary>
    static DateTimeOffset EpochIfMissing(DateTimeOffset time) => time < DateTimeOffset.UnixEpoch ? DateTimeOffset.UnixEpoch : time;
}
