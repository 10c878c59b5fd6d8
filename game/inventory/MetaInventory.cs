namespace Wemble.Inventory;

/// <summary>
/// The player's stock: coins, stars, hearts, boosters and the last reached level. Each getter reads the saved value, and each setter
/// saves it, together with all other changes of the same frame. SAVE: don't change the key names.
/// </summary>
public sealed class MetaInventory(Run run)
{
    const string HeartKey = "game_heart", MaxHeartKey = "game_max_heart", HeartLastTimeKey = "LastTime_Energy",
        InfiniteHeartKey = "Heart_Infinit_Active", InfiniteHeartStartKey = "Heart_Infinit_StartTime",
        InfiniteHeartMinutesKey = "Heart_Infinit_Time",
        ExtraMovesKey = "season_pass_5_extra_move", LastLevelKey = "game_last_level";

    /// <summary>The highest count of each item. A damaged save may hold more, and sums would overflow.</summary>
    public const int MaxCount = 100_000_000;

    readonly Prefs prefs = run.Get<Prefs>();
    readonly ValueStore stock = run.Get<Prefs>().Encrypted;
    readonly StoredTimer infiniteHeartTime = new(run, run.Get<Prefs>().Encrypted, InfiniteHeartStartKey);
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

    /// <summary>Raised when the number of hearts is set, and when infinite hearts begin or end.</summary>
    public event Action AnyHeartStateUpdated = () => { };

    public int CurrentCoin
    {
        get => Count("game_coin", Economy.DefaultCoin);
        set
        {
            offers.CheckActivationCoinCount(Math.Max(0, value));
            Store("game_coin", value, CoinUpdated, countOfNewPlayer: Economy.DefaultCoin);
        }
    }

    public int CurrentStar
    {
        get => Count("game_star");
        set => Store("game_star", value, StarUpdated);
    }

    /// <summary>Stars that the player still has to get. The game only stores this value in the backup and sends it to the server.</summary>
    public int StarsWeShouldPayToUser
    {
        get => stock.Int("we_should_pay_stars_to_user");
        set
        {
            stock.Set("we_should_pay_stars_to_user", value);
            prefs.Save();
        }
    }

    /// <summary>The level that the player plays next in the main game.</summary>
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

    /// <summary>Cards that give five more moves after a lost level. Adding one doesn't save it: the caller does that.</summary>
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

    int Count(string key, int defaultValue = 0) => Math.Clamp(stock.Int(key, defaultValue), 0, MaxCount);

    /// <param name="countOfNewPlayer">How many the player has before the first change.</param>
    void Store(string key, int value, Action<int> changed, int countOfNewPlayer = 0)
    {
        value = Math.Clamp(value, 0, MaxCount);
        int before = Count(key, countOfNewPlayer);
        bool isSpent = value < before;
        bool isNewLevel = value > before && key == LastLevelKey;

        // A new stamp makes the cloud save the player's progress. Rewards need none here: OwedRewards renews the stamp for them.
        if (isSpent || isNewLevel) GardenStamp.Renew();
        stock.Set(key, value);
        prefs.Save();
        changed(value);
    }

    /// <summary>
    /// While hearts are infinite, this is always the maximum, and setting it does nothing. Setting the maximum stops the refill timer.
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

    /// <summary>
    /// Adds hearts that the player got by doing something. Hearts that refill with time are set through <see cref="Heart"/>, which doesn't
    /// count as playing.
    /// </summary>
    public void AddEarnedHearts(int hearts)
    {
        GardenStamp.Renew();
        Heart += hearts;
    }

    /// <summary>If the server sets a maximum, it replaces the stored one, including the bonuses of features.</summary>
    public int GetMaxHeart()
    {
        if (ABTestRepository.HasHeartCount()) return ABTestRepository.MaxHeartCount;
        int stored = stock.Int(MaxHeartKey);
        return stored > 0 ? stored : Economy.MaxHeart;
    }

    public void ForgetMaxHeart() => stock.Delete(MaxHeartKey);

    public void SetMaxHeart(int maxHeart)
    {
        stock.Set(MaxHeartKey, maxHeart);
        prefs.Save();
    }

    /// <summary>When the refill of the next heart started. The current time if no refill is running.</summary>
    public DateTimeOffset HeartLastTime
    {
        get => RefillStart ?? run.Clock.Utc;
        set
        {
            stock.Set(HeartLastTimeKey, value);
            prefs.Save();
        }
    }

    /// <summary>Like <see cref="HeartLastTime"/>, but null if no refill is running.</summary>
    internal DateTimeOffset? RefillStart => Stored.PastTime(HeartLastTimeKey, stock);

    /// <summary>Stops the refill timer.</summary>
    public void DeleteHeartLastTime() => stock.Delete(HeartLastTimeKey);

    /// <summary>Whether the player has infinite hearts now.</summary>
    public bool HeartInfinitActive
    {
        get => stock.Int(InfiniteHeartKey) == 1;
        set
        {
            if (value) Heart = GetMaxHeart();  // first, because hearts can't be set while they are infinite
            stock.Set(InfiniteHeartKey, value ? 1 : 0);
            prefs.Save();
            AnyHeartStateUpdated();
        }
    }

    public DateTimeOffset HeartInfinitStartTime => infiniteHeartTime.Start ?? run.Clock.Utc;
    public float HeartInfinitTimeInMinute => InfiniteBooster.ReadMinutes(stock, InfiniteHeartMinutesKey);

    /// <summary>Makes hearts infinite for some minutes. If they already are, the minutes are added to that time.</summary>
    public void AddInfinityTime(float minutes)
    {
        if (minutes <= 0) return;

        // Earlier infinite hearts may have run out while the game was closed. End them, or the new minutes would count from their start.
        if (HeartInfinitActive && run.Clock.Utc > HeartInfinitStartTime.AddMinutes(HeartInfinitTimeInMinute)) ClearInfinitHeart();

        if (!HeartInfinitActive)
        {
            stock.Delete(InfiniteHeartMinutesKey);  // start from 0; the new minutes are added below
            infiniteHeartTime.Begin(run.Clock.Utc);
            HeartInfinitActive = true;
        }
        stock.Set(InfiniteHeartMinutesKey, HeartInfinitTimeInMinute + minutes);
        prefs.Save();
        AnalyticsSourceSink.Source(Currencies.InfiniteHeart, (int)minutes,
            AnalyticsSourceSinkPref.ItemType, AnalyticsSourceSinkPref.ItemPart1, AnalyticsSourceSinkPref.ItemPart2);
    }

    /// <summary>Ends infinite hearts. The player then has all hearts.</summary>
    public void ClearInfinitHeart()
    {
        stock.Delete(InfiniteHeartKey);
        infiniteHeartTime.End();
        stock.Delete(InfiniteHeartMinutesKey);
        Heart = GetMaxHeart();
        AnyHeartStateUpdated();
    }

    /// <summary>Takes over the hearts of a backup.</summary>
    public void RestoreHearts(int hearts, DateTimeOffset refillStart, bool areInfinite, DateTimeOffset infiniteStart, float infiniteMinutes)
    {
        ClearInfinitHeart();  // otherwise the number of hearts can't be set
        HeartLastTime = refillStart;
        Heart = hearts;
        if (!areInfinite) return;
        infiniteHeartTime.Begin(infiniteStart);
        stock.Set(InfiniteHeartMinutesKey, infiniteMinutes);
        HeartInfinitActive = true;
    }

    /// <summary>
    /// Adds a reward to the stock. Does nothing for rewards that aren't part of the stock, such as decorations. If the player has yet to
    /// see the reward, use <see cref="OwedRewards"/> instead.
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
            case RewardType.Pinwheel: Disco += value; break;  // the stock calls pinwheels disco balls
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

    /// <summary>Rounds a time down, for example to whole seconds.</summary>
    /// <param name="unitInTicks">The length of the unit, such as <see cref="TimeSpan.TicksPerSecond"/>.</param>
    public static DateTimeOffset Truncate(DateTimeOffset date, long unitInTicks) => date.AddTicks(-(date.Ticks % unitInTicks));
}
