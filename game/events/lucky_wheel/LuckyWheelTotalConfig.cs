using System.Text.Json.Serialization;
using Wemble.Inventory;
using Wemble.Ui;

namespace Wemble.Events;

/// <summary>When the wheel stands on the map, and a day's spins: content/data/LuckyWheel/. SAVE: the names are the server's too.</summary>
public sealed class LuckyWheelTotalConfig : IChecked
{
    public const int Slots = 8;

    public bool isActive;
    public int minimumLevel;
    public List<DayOfWeek> showOnlyOnTheseDays = [];

    /// <summary>One for each spin of a day; the last one repeats.</summary>
    public List<LuckyWheelItemsConfig> popupConfigs = [];

    public static LuckyWheelTotalConfig Load() =>
        ABTestRepository.LuckyWheelConfig.Read<LuckyWheelTotalConfig>() ?? LocalizationUtil.LoadConfigsBasedOnGameID<LuckyWheelTotalConfig>("LuckyWheel/")[0];

    /// <summary>What to write into the configuration of a group of players, so that they get this one.</summary>
    public string GenerateJson() => $"\"lucky\":{Host.StoredJson.Write(this)}";

    public string? FindFault() => popupConfigs.Count == 0 ? "it needs a spin" : popupConfigs.Select(spin => spin.FindFault()).FirstOrDefault(fault => fault != null);
}

/// <summary>SAVE: the numbers.</summary>
public enum CostType { Free = 0, Coin = 1, Advertise = 2 }

/// <summary>One spin.</summary>
public sealed class LuckyWheelItemsConfig
{
    public CostType costType;
    public int coinNeededForSpin;

    /// <summary>Minutes since the spin before.</summary>
    public int waitingTimeBeforeActivation;

    /// <summary>Clockwise from the top.</summary>
    public RewardItemAndChance[] rewardItemAndChance = [];

    [JsonIgnore] public int TopPrize => rewardItemAndChance.LastOrDefault(prize => prize.Type == RewardType.ItemDecoration)?.Value ?? 0;
    [JsonIgnore] public int TotalChance => rewardItemAndChance.Sum(prize => prize.Chance);

    /// <param name="ticket">From 0 to below <see cref="TotalChance"/>.</param>
    public int SlotOf(int ticket) => Array.FindIndex(rewardItemAndChance, prize => (ticket -= prize.Chance) < 0);

    internal string? FindFault() => rewardItemAndChance.Length != LuckyWheelTotalConfig.Slots ? "a spin needs eight prizes"
        : rewardItemAndChance.Any(prize => prize.Chance is < 0 or > int.MaxValue / LuckyWheelTotalConfig.Slots) || TotalChance == 0 ? "a spin needs chances from 0 up, and one above 0"
        : rewardItemAndChance.Any(prize => !prize.Reward.IsStock) ? "a prize is of a kind that the wheel can't pay"
        : coinNeededForSpin < 0 ? "a price lies below 0" : null;
}

/// <param name="Value">A count; minutes for the infinite kinds.</param>
public sealed record RewardItemAndChance(RewardType Type, int Value, int Chance)
{
    /// <summary>The pot is paid in coins.</summary>
    [JsonIgnore] public RewardItem Reward => new(Type == RewardType.ItemDecoration ? RewardType.Coin : Type, Value);
}
