namespace Wemble.Online;

/// <summary>The stock in the cloud save. SAVE: the fields and their order.</summary>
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

    public Task<MetaInventoryDataMarshal> BackupData()
    {
        var has = MainContainer.MetaInventory;
        (Coin, Star, StarsWeShouldPayToUser, LastLevel) = (has.CurrentCoin, has.CurrentStar, has.StarsWeShouldPayToUser, has.LastLevel);
        (Rocket, Bomb, Disco, Rake, Trowel, WaterPipe, Booster5ExtraMoves) = (has.Rocket, has.Bomb, has.Disco, has.Rake, has.Trowel, has.WaterPipe, has.Booster5ExtraMoves);
        (Heart, HeartLastTime) = (has.Heart, has.HeartLastTime);
        (HeartInfiniteActive, HeartInfiniteStartTime, HeartInfiniteTimeInMinute) = (has.HeartInfinitActive, has.HeartInfinitStartTime, has.HeartInfinitTimeInMinute);
        (RocketInfiniteActive, RocketInfiniteStartTime, RocketInfiniteDuration) = (has.RocketInfinitActive, has.RocketInfinitStartTime, has.RocketInfinitDuration);
        (BombInfiniteActive, BombInfiniteStartTime, BombInfiniteDuration) = (has.BombInfinitActive, has.BombInfinitStartTime, has.BombInfinitDuration);
        (PinwheelInfiniteActive, PinwheelInfiniteStartTime, PinwheelInfiniteDuration) = (has.PinwheelInfinitActive, has.PinwheelInfinitStartTime, has.PinwheelInfinitDuration);
        CurrencyCollected = CurrencyCollectionPref.CurrencyCollectedPoint;
        return Task.FromResult(this);
    }

    public Task RestoreData(MetaInventoryDataMarshal it)
    {
        var has = MainContainer.MetaInventory;
        (has.CurrentCoin, has.CurrentStar, has.StarsWeShouldPayToUser, has.LastLevel) = (it.Coin, it.Star, it.StarsWeShouldPayToUser, Math.Max(1, it.LastLevel));
        (has.Rocket, has.Bomb, has.Disco, has.Rake, has.Trowel, has.WaterPipe) = (it.Rocket, it.Bomb, it.Disco, it.Rake, it.Trowel, it.WaterPipe);
        has.Booster5ExtraMoves = it.Booster5ExtraMoves;
        has.RestoreHearts(it.Heart, Storable(it.HeartLastTime), it.HeartInfiniteActive, Storable(it.HeartInfiniteStartTime), it.HeartInfiniteTimeInMinute);
        has.InfiniteBoosters[0].Restore(it.RocketInfiniteActive, Storable(it.RocketInfiniteStartTime), it.RocketInfiniteDuration);
        has.InfiniteBoosters[1].Restore(it.BombInfiniteActive, Storable(it.BombInfiniteStartTime), it.BombInfiniteDuration);
        has.InfiniteBoosters[2].Restore(it.PinwheelInfiniteActive, Storable(it.PinwheelInfiniteStartTime), it.PinwheelInfiniteDuration);
        CurrencyCollectionPref.CurrencyCollectedPoint = it.CurrencyCollected;
        return Task.CompletedTask;
    }

    /// <summary>A moment that the record lacks lies before all that can be stored.</summary>
    static DateTimeOffset Storable(DateTimeOffset moment) => moment < DateTimeOffset.UnixEpoch ? DateTimeOffset.UnixEpoch : moment;
}
