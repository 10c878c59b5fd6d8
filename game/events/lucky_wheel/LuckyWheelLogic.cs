using Wemble.Inventory;

namespace Wemble.Events;

/// <summary>
/// The lucky wheel: the player can spin it several times a day. Each spin of a day has its own price, its own waiting time since the last
/// one, and its own prizes.
/// </summary>
public sealed class LuckyWheelLogic(Run run)
{
    public LuckyWheelTotalConfig Config { get => field ??= LuckyWheelTotalConfig.Load(); private set; }

    /// <summary>The configuration of the next spin.</summary>
    public LuckyWheelItemsConfig LuckyWheelItemsConfig => Config.popupConfigs[ClampSpinIndex(LuckyWheelPref.NextSpinIndex)];

    /// <summary>When all spins of the day are used, the last one is repeated.</summary>
    int ClampSpinIndex(int index) => Math.Clamp(index, 0, Config.popupConfigs.Count - 1);

    /// <summary>How long the player must still wait for the next spin. Negative once the wait is over.</summary>
    public TimeSpan RemainedTime
    {
        get
        {
            var waitingTime = TimeSpan.FromMinutes(LuckyWheelItemsConfig.waitingTimeBeforeActivation);
            var timeWaited = run.Clock.Utc - LuckyWheelPref.LastSpinOrReset;
            return waitingTime - (timeWaited ?? TimeSpan.Zero);
        }
    }

    /// <summary>
    /// Whether the next spin is free. It is also free if the player has already paid for it, but the game was closed before the prize was
    /// drawn.
    /// </summary>
    public bool IsNextSpinFree
    {
        get
        {
            var cost = LuckyWheelItemsConfig.costType;
            return cost == CostType.Free || LuckyWheelPref.IsPaid(cost);
        }
    }

    public bool IsActive()
    {
        if (!Config.isActive) return false;
        if (MainContainer.MetaInventory.LastLevel < Config.minimumLevel) return false;
        return Config.showOnlyOnTheseDays.Contains(LocalTime.Now.DayOfWeek);
    }

    public bool IsRdyToSpin() => LuckyWheelPref.IsFirstTimeToday || RemainedTime <= TimeSpan.Zero;

    /// <summary>Called when the map is built.</summary>
    public void Start()
    {
        Config = LuckyWheelTotalConfig.Load();
        ResetIfNeeded();
    }

    /// <summary>On a new day, the player starts again with the first spin of the day.</summary>
    /// <returns>Whether a new day has begun since the last spin or reset.</returns>
    public bool ResetIfNeeded()
    {
        var now = run.Clock.Utc;
        var lastSpinOrReset = LuckyWheelPref.LastSpinOrReset;
        if (lastSpinOrReset != null && LocalTime.Of(lastSpinOrReset.Value).Date == LocalTime.Of(now).Date) return false;
        LuckyWheelPref.SetLastSpinOrReset(now);
        LuckyWheelPref.IsFirstTimeToday = true;
        LuckyWheelPref.NextSpinIndex = 0;
        return true;
    }

    /// <returns>False if the player doesn't have enough coins.</returns>
    public bool TryPayCoins()
    {
        var stock = MainContainer.MetaInventory;
        int price = LuckyWheelItemsConfig.coinNeededForSpin;
        if (stock.CurrentCoin < price) return false;
        AnalyticsSourceSink.Sink(Currencies.Coin, price, AnalyticsSourceSink.ItemTypeMisc, "LuckyWheel");
        stock.CurrentCoin -= price;
        LuckyWheelPref.SetPaid(CostType.Coin, isPaid: true);
        return true;
    }

    /// <summary>
    /// Draws the prize of the next spin. Saves at once that the spin is used and that the player is owed the prize. So the player can't get
    /// another prize by closing the game.
    /// </summary>
    public (int Slot, Debt Prize) Draw()
    {
        int spinIndex = ClampSpinIndex(LuckyWheelPref.NextSpinIndex);
        var spin = Config.popupConfigs[spinIndex];
        int ticket = run.GameRandom.Next(spin.TotalChance);
        int slot = spin.SlotOf(ticket);
        LuckyWheelPref.SetPaid(spin.costType, isPaid: false);  // the payment is used up

        LuckyWheelPref.NextSpinIndex = spinIndex + 1;
        LuckyWheelPref.IsFirstTimeToday = false;
        RestartWait();  // for the next spin

        // Reports name this source for the prizes of all spins, also of those without a video.
        var prize = MainContainer.OwedRewards.Owe(source: new("VideoReward", "Default"), spin.rewardItemAndChance[slot].Reward);
        return (slot, prize);
    }

    /// <summary>
    /// The waiting time for the next spin begins now. If a new day has begun while the wheel was spinning, the player gets the first spin
    /// of that day at once.
    /// </summary>
    public void RestartWait()
    {
        ResetIfNeeded();
        LuckyWheelPref.SetLastSpinOrReset(run.Clock.Utc);
    }
}
