namespace Wemble.Inventory;

/// <summary>
/// The player's stock: coins, stars, hearts, boosters and the last reached level. It keeps nothing itself: each read goes to the
/// stored values, each change is saved with all other changes of the frame. SAVE: the key names.
/// </summary>
public sealed class MetaInventory(Run run)
{
    const string HeartKey = "game_heart", MaxHeartKey = "game_max_heart", HeartLastTimeKey = "LastTime_Energy",
        InfiniteHeartKey = "Heart_Infinit_Active", InfiniteHeartStartKey = "Heart_Infinit_StartTime", InfiniteHeartLengthKey = "Heart_Infinit_Time",
        ExtraMovesKey = "season_pass_5_extra_move", LastLevelKey = "game_last_level";

    /// <summary>So that neither one more nor the sum of several kinds overflows, whatever a damaged save says.</summary>
    public const int MostOfAKind = 100_000_000;

    readonly Prefs prefs = run.Get<Prefs>();
    readonly ValueStore stock = run.Get<Prefs>().Encrypted;
    readonly StoredSpan freeHearts = new(run, run.Get<Prefs>().Encrypted, InfiniteHeartStartKey);
    readonly OfferActivation offers = run.Get<OfferActivation>();
    readonly InfiniteBooster rockets = new(run, "Rocket"), bombs = new(run, "Bomb"), pinwheels = new(run, "Pinwheel");

    public event Action<int> CoinUpdated = _ => { };
    public event Action<int> StarUpdated = _ => { };
    public event Action<int> LastLevelUpdated = _ => { };
    public event Action<int> RockerUpdated = _ => { };
    public event Action<int> BombUpdated = _ => { };
    public event Action<int> DiscoUpdated = _ => { };
    public event Action<int> RakeUpdated = _ => { };
    public event Action<int> TrowelUpdated = _ => { };
    public event Action<int> WaterPipeUpdated = _ => { };

    /// <summary>Hearts were written, or infinite hearts began or ended.</summary>
    public event Action AnyHeartStateUpdated = () => { };

    public int CurrentCoin
    {
        get => Count("game_coin", Economy.DefaultCoin);
        set
        {
            offers.CheckActivationCoinCount(Math.Max(0, value));
            Store("game_coin", value, CoinUpdated, atFirst: Economy.DefaultCoin);
        }
    }

    public int CurrentStar
    {
        get => Count("game_star");
        set => Store("game_star", value, StarUpdated);
    }

    /// <summary>Stars still owed to the player; the cloud backup alone uses it.</summary>
    public int StarsWeShouldPayToUser
    {
        get => stock.Int("we_should_pay_stars_to_user");
        set
        {
            stock.Set("we_should_pay_stars_to_user", value);
            prefs.Save();
        }
    }

    public int LastLevel
    {
        get => Math.Max(1, Count(LastLevelKey));
        set
        {
            if (value > LastLevel) offers.ResetSessionsFromLastLevelProgress();
            offers.CheckActivationLevel(Math.Max(0, value));
            Store(LastLevelKey, value, LastLevelUpdated);
        }
    }

    public int Rocket
    {
        get => Count("game_rocket");
        set => Store("game_rocket", value, RockerUpdated);
    }

    public int Bomb
    {
        get => Count("game_bomb");
        set => Store("game_bomb", value, BombUpdated);
    }

    /// <summary>Pinwheels.</summary>
    public int Disco
    {
        get => Count("game_disco");
        set => Store("game_disco", value, DiscoUpdated);
    }

    public int Rake
    {
        get => Count("game_rake");
        set => Store("game_rake", value, RakeUpdated);
    }

    public int Trowel
    {
        get => Count("game_trowel");
        set => Store("game_trowel", value, TrowelUpdated);
    }

    public int WaterPipe
    {
        get => Count("game_water_pipe");
        set => Store("game_water_pipe", value, WaterPipeUpdated);
    }

    /// <summary>Boosters that give five more moves.</summary>
    public int Booster5ExtraMoves
    {
        get => prefs.Int(ExtraMovesKey);
        set
        {
            if (value < Booster5ExtraMoves) GardenStamp.Renew();
            prefs.Set(ExtraMovesKey, value);
        }
    }

    static GameEconomyConfig Economy => MainContainer.GameEconomyConfig;

    int Count(string key, int otherwise = 0) => Math.Clamp(stock.Int(key, otherwise), 0, MostOfAKind);

    /// <param name="atFirst">What a player has of it who never got or spent any.</param>
    void Store(string key, int value, Action<int> changed, int atFirst = 0)
    {
        value = Math.Clamp(value, 0, MostOfAKind);
        // What comes in was owed before, and the ledger has stamped it then: a start that pays it is no play.
        int before = Count(key, atFirst);
        if (value < before || (value > before && key == LastLevelKey)) GardenStamp.Renew();
        stock.Set(key, value);
        prefs.Save();
        changed(value);
    }

    /// <summary>
    /// The maximum while infinite hearts run: writes are ignored then. Writing the maximum ends the refill period.
    /// </summary>
    public int Heart
    {
        get => HeartInfinitActive ? GetMaxHeart() : Count(HeartKey, GetMaxHeart());
        set
        {
            if (HeartInfinitActive) return;
            offers.CheckActivationHeartCount(Math.Max(0, value));
            int max = GetMaxHeart();
            if (value >= max) DeleteHeartLastTime();
            stock.Set(HeartKey, Math.Clamp(value, 0, max));
            prefs.Save();
            AnyHeartStateUpdated();
        }
    }

    public int NeededHeart => Math.Max(0, GetMaxHeart() - Heart);

    /// <summary>The player has got them from somebody: those that only come back with time are no play.</summary>
    public void TakeHearts(int hearts)
    {
        GardenStamp.Renew();
        Heart += hearts;
    }

    /// <summary>A count from the server outranks the stored maximum, and with it every feature's bonus.</summary>
    public int GetMaxHeart()
    {
        if (ABTestRepository.HasHeartCount()) return ABTestRepository.MaxHeartCount;
        return stock.Int(MaxHeartKey) is > 0 and int stored ? stored : Economy.MaxHeart;
    }

    public void ForgetMaxHeart() => stock.Delete(MaxHeartKey);

    public void SetMaxHeart(int maxHeart)
    {
        stock.Set(MaxHeartKey, maxHeart);
        prefs.Save();
    }

    /// <summary>When the running refill period began; now, while none is stored.</summary>
    public DateTimeOffset HeartLastTime
    {
        get => RefillStart ?? run.Clock.Utc;
        set
        {
            stock.Set(HeartLastTimeKey, value);
            prefs.Save();
        }
    }

    internal DateTimeOffset? RefillStart => Stored.Past(HeartLastTimeKey, stock);

    /// <summary>As a backup has them, also while infinite hearts run here. Beside full hearts the refill's start counts for nothing.</summary>
    public void RestoreHearts(int hearts, DateTimeOffset refillStart, bool areInfinite, DateTimeOffset infiniteStart, float infiniteMinutes)
    {
        ClearInfinitHeart();
        HeartLastTime = refillStart;
        Heart = hearts;
        if (!areInfinite) return;
        freeHearts.Begin(infiniteStart);
        stock.Set(InfiniteHeartLengthKey, infiniteMinutes);
        HeartInfinitActive = true;
    }

    public void DeleteHeartLastTime() => stock.Delete(HeartLastTimeKey);

    public bool HeartInfinitActive
    {
        get => stock.Int(InfiniteHeartKey) == 1;
        set
        {
            if (value) Heart = GetMaxHeart();
            stock.Set(InfiniteHeartKey, value ? 1 : 0);
            prefs.Save();
            AnyHeartStateUpdated();
        }
    }

    public DateTimeOffset HeartInfinitStartTime => freeHearts.Start ?? run.Clock.Utc;
    public float HeartInfinitTimeInMinute => InfiniteBooster.Length(stock, InfiniteHeartLengthKey);

    public void AddInfinityTime(float minutes)
    {
        if (minutes <= 0) return;
        // One that ran out while the game was closed would take the new minutes with it.
        if (HeartInfinitActive && run.Clock.Utc > HeartInfinitStartTime.AddMinutes(HeartInfinitTimeInMinute)) ClearInfinitHeart();
        if (!HeartInfinitActive)
        {
            stock.Delete(InfiniteHeartLengthKey);
            freeHearts.Begin(run.Clock.Utc);
            HeartInfinitActive = true;
        }
        stock.Set(InfiniteHeartLengthKey, HeartInfinitTimeInMinute + minutes);
        prefs.Save();
        AnalyticsSourceSink.Source(Currencies.InfiniteHeart, (int)minutes,
            AnalyticsSourceSinkPref.ItemType, AnalyticsSourceSinkPref.ItemPart1, AnalyticsSourceSinkPref.ItemPart2);
    }

    public void ClearInfinitHeart()
    {
        stock.Delete(InfiniteHeartKey);
        freeHearts.End();
        stock.Delete(InfiniteHeartLengthKey);
        Heart = GetMaxHeart();
        AnyHeartStateUpdated();
    }

    /// <summary>
    /// Adds a reward to the stock; kinds that are no stock do nothing. For rewards the player still waits for, see <see cref="OwedRewards"/>.
    /// </summary>
    public void Credit(RewardType type, int value)
    {
        switch (type)
        {
            case RewardType.Coin: CurrentCoin += value; break;
            case RewardType.Star: CurrentStar += value; break;
            case RewardType.Trowel: Trowel += value; break;
            case RewardType.Rake: Rake += value; break;
            case RewardType.WaterPipe: WaterPipe += value; break;
            case RewardType.Rocket: Rocket += value; break;
            case RewardType.Bomb: Bomb += value; break;
            case RewardType.Pinwheel: Disco += value; break;
            case RewardType.InfiniteHeart: AddInfinityTime(value); break;
            case RewardType.InfiniteRocket: AddInfinityRocket(value); break;
            case RewardType.InfiniteBomb: AddInfinityBomb(value); break;
            case RewardType.InfinitePinwheel: AddInfinityPinWheel(value); break;
        }
    }

    public event Action RocketInfinitDataChanged { add => rockets.Changed += value; remove => rockets.Changed -= value; }
    public bool RocketInfinitActive => rockets.IsActive;
    public DateTimeOffset RocketInfinitStartTime => rockets.StartTime;
    public float RocketInfinitDuration => rockets.Minutes;
    public void AddInfinityRocket(int minutes) => rockets.Add(minutes);
    public void FinishedInfinitRocket() => rockets.Finish();

    public event Action BombInfinitDataChanged { add => bombs.Changed += value; remove => bombs.Changed -= value; }
    public bool BombInfinitActive => bombs.IsActive;
    public DateTimeOffset BombInfinitStartTime => bombs.StartTime;
    public float BombInfinitDuration => bombs.Minutes;
    public void AddInfinityBomb(int minutes) => bombs.Add(minutes);
    public void FinishedInfinitBomb() => bombs.Finish();

    public event Action PinwheelInfinitDataChanged { add => pinwheels.Changed += value; remove => pinwheels.Changed -= value; }
    public bool PinwheelInfinitActive => pinwheels.IsActive;
    public DateTimeOffset PinwheelInfinitStartTime => pinwheels.StartTime;
    public float PinwheelInfinitDuration => pinwheels.Minutes;
    public void AddInfinityPinWheel(int minutes) => pinwheels.Add(minutes);
    public void FinishedInfinitPinWheel() => pinwheels.Finish();

    internal IReadOnlyList<InfiniteBooster> InfiniteBoosters => [rockets, bombs, pinwheels];

    public static DateTimeOffset Truncate(DateTimeOffset date, long resolution) => date.AddTicks(-(date.Ticks % resolution));
}
