using System.Text.Json.Serialization;
using Wemble.Inventory;
using Wemble.Ui;

namespace Wemble.Events;

/// <summary>
/// The configuration of the lucky wheel: when it is available, and the spins of a day. It comes from the server or from
/// content/data/LuckyWheel/. SAVE: don't rename, because the server uses these names too.
/// </summary>
public sealed class LuckyWheelTotalConfig : IChecked
{
    /// <summary>The number of prizes on the wheel.</summary>
    public const int Slots = 8;

    public bool isActive;
    public int minimumLevel;
    public List<DayOfWeek> showOnlyOnTheseDays = [];

    /// <summary>The spins of a day, in order. When all are used, the last one is repeated.</summary>
    public List<LuckyWheelItemsConfig> popupConfigs = [];

    public static LuckyWheelTotalConfig Load() =>
        ABTestRepository.LuckyWheelConfig.Read<LuckyWheelTotalConfig>()
        ?? LocalizationUtil.LoadConfigsBasedOnGameID<LuckyWheelTotalConfig>("LuckyWheel/")[0];

    /// <summary>This configuration in the form in which the server sends it.</summary>
    public string GenerateJson() => $"\"lucky\":{Host.StoredJson.Write(this)}";

    public string? FindFault()
    {
        if (popupConfigs.Count == 0) return "it needs a spin";
        return popupConfigs.Select(spin => spin.FindFault()).FirstOrDefault(fault => fault != null);
    }
}

/// <summary>How the player pays for a spin: not at all, with coins, or with a rewarded video. SAVE: don't change the numbers.</summary>
public enum CostType { Free = 0, Coin = 1, Advertise = 2 }

/// <summary>A spin: its price, how long the player must wait for it, and its prizes.</summary>
public sealed class LuckyWheelItemsConfig
{
    public CostType costType;
    public int coinNeededForSpin;

    /// <summary>How many minutes after the last spin this one becomes available.</summary>
    public int waitingTimeBeforeActivation;

    /// <summary>The prizes, clockwise from the top of the wheel.</summary>
    public RewardItemAndChance[] rewardItemAndChance = [];

    [JsonIgnore] public int JackpotCoins => rewardItemAndChance.LastOrDefault(prize => prize.IsJackpot)?.Value ?? 0;
    [JsonIgnore] public int TotalChance => rewardItemAndChance.Sum(prize => prize.Chance);

    /// <summary>Finds the slot to which a ticket belongs. Each slot has as many tickets as its chance says.</summary>
    /// <param name="ticket">A number from 0 to <see cref="TotalChance"/> - 1.</param>
    public int SlotOf(int ticket)
    {
        int slot = 0;
        while (ticket >= rewardItemAndChance[slot].Chance)
        {
            ticket -= rewardItemAndChance[slot].Chance;
            slot++;
        }
        return slot;
    }

    internal string? FindFault()
    {
        if (rewardItemAndChance.Length != LuckyWheelTotalConfig.Slots) return "a spin needs eight prizes";

        // No chance may be negative, or so large that the sum of all chances overflows. At least one must be above 0.
        const int maxChance = int.MaxValue / LuckyWheelTotalConfig.Slots;
        if (rewardItemAndChance.Any(prize => prize.Chance is < 0 or > maxChance)) return "a spin needs chances from 0 up, and one above 0";
        if (TotalChance == 0) return "a spin needs chances from 0 up, and one above 0";

        if (rewardItemAndChance.Any(prize => !prize.Reward.GoesToStock)) return "a prize is of a kind that the wheel can't pay";
        if (coinNeededForSpin < 0) return "a price lies below 0";
        return null;
    }
}

/// <summary>A prize on the wheel, and how likely it is.</summary>
/// <param name="Value">The amount. For infinite hearts or boosters, the number of minutes.</param>
public sealed record RewardItemAndChance(RewardType Type, int Value, int Chance)
{
    /// <summary>The jackpot has the type ItemDecoration in the configuration, but it contains coins.</summary>
    [JsonIgnore] public bool IsJackpot => Type == RewardType.ItemDecoration;
    [JsonIgnore] public RewardItem Reward => new(IsJackpot ? RewardType.Coin : Type, Value);
}
