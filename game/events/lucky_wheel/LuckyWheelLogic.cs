using Wemble.Inventory;

namespace Wemble.Events;

/// <summary>A day's spins, one after the other: what each costs, when it is ready, and what it draws.</summary>
public sealed class LuckyWheelLogic(Run run)
{
    public LuckyWheelTotalConfig Config { get => field ??= LuckyWheelTotalConfig.Load(); private set; }

    /// <summary>The next spin.</summary>
    public LuckyWheelItemsConfig LuckyWheelItemsConfig => Config.popupConfigs[Index];

    public LuckyWheelItemsConfig LastSpin => Config.popupConfigs[Within(LuckyWheelPref.SelectedConfigIndex - 1)];

    int Index => Within(LuckyWheelPref.SelectedConfigIndex);

    /// <summary>Below 0 once the wait is over.</summary>
    public TimeSpan RemainedTime => TimeSpan.FromMinutes(LuckyWheelItemsConfig.waitingTimeBeforeActivation) - (run.Clock.Utc - LuckyWheelPref.LastTimeSpinned ?? default);

    /// <summary>It is free, or was paid for before the game ended in mid-spin.</summary>
    public bool CostsNothing => LuckyWheelItemsConfig.costType is var cost && (cost == CostType.Free || LuckyWheelPref.IsPaid(cost));

    public bool IsActive() =>
        Config.isActive && MainContainer.MetaInventory.LastLevel >= Config.minimumLevel && Config.showOnlyOnTheseDays.Contains(LocalTime.Now.DayOfWeek);

    public bool IsRdyToSpin() => LuckyWheelPref.IsFirstTimeToday || RemainedTime <= TimeSpan.Zero;

    /// <summary>At each entry to the map.</summary>
    public void Start()
    {
        Config = LuckyWheelTotalConfig.Load();
        ResetIfNeeded();
    }

    /// <returns>True: a new day has begun.</returns>
    public bool ResetIfNeeded()
    {
        var now = run.Clock.Utc;
        if (LuckyWheelPref.LastTimeSpinned is { } last && LocalTime.Of(last).Date == LocalTime.Of(now).Date) return false;
        LuckyWheelPref.Stamp(now);
        (LuckyWheelPref.IsFirstTimeToday, LuckyWheelPref.SelectedConfigIndex) = (true, 0);
        return true;
    }

    public bool TryPayCoins()
    {
        var (stock, price) = (MainContainer.MetaInventory, LuckyWheelItemsConfig.coinNeededForSpin);
        if (stock.CurrentCoin < price) return false;
        AnalyticsSourceSink.Sink(Currencies.Coin, price, AnalyticsSourceSink.ItemTypeMisc, "LuckyWheel");
        stock.CurrentCoin -= price;
        LuckyWheelPref.SetPaid(CostType.Coin, true);
        return true;
    }

    /// <summary>The spin is used up and its prize owed, all in one save: ending the game buys no other draw.</summary>
    public (int Slot, Debt Prize) Draw()
    {
        var spin = LuckyWheelItemsConfig;
        int slot = spin.SlotOf(run.GameRandom.Next(spin.TotalChance));
        LuckyWheelPref.SetPaid(spin.costType, false);
        (LuckyWheelPref.SelectedConfigIndex, LuckyWheelPref.IsFirstTimeToday, LuckyWheelPref.WonSlot) = (Index + 1, false, slot);
        RestartWait();
        return (slot, MainContainer.OwedRewards.Owe(new("VideoReward", "Default"), spin.rewardItemAndChance[slot].Reward));
    }

    /// <summary>The last spin of the day repeats.</summary>
    int Within(int index) => Math.Clamp(index, 0, Config.popupConfigs.Count - 1);

    /// <summary>A spin that began before midnight leaves the new day its free one.</summary>
    public void RestartWait()
    {
        ResetIfNeeded();
        LuckyWheelPref.Stamp(run.Clock.Utc);
    }
}
