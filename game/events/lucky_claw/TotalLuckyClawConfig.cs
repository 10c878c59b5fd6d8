using System.Text.Json.Serialization;
using Wemble.Inventory;
using Wemble.Shop;
using Wemble.Ui;

namespace Wemble.Events;

/// <summary>The claw for each segment of the players: content/data/LuckyClaw/. SAVE: the names are the server's too.</summary>
public sealed class TotalLuckyClawConfig : CachingAbTestable<TotalLuckyClawConfig>, IChecked
{
    public List<LuckyClawConfig> luckyClawConfigs = [];

    public static TotalLuckyClawConfig Current =>
        LocalizationUtil.LoadSingleConfig<TotalLuckyClawConfig>("LuckyClaw", nameof(TotalLuckyClawConfig))!.TryToGetConfigFromAbTestRepo();

    public override string GetKey() => "lucky_claw_config";

    public string? FindFault() => luckyClawConfigs.Count == 0 || luckyClawConfigs.Any(config => config.rewards.Count == 0) ? "it needs stages"
        : luckyClawConfigs.SelectMany(config => config.rewards).Select(stage => stage.FindFault()).FirstOrDefault(fault => fault != null);
}

public enum ActivePlace { Meta = 0, Shop = 1, Both = 2 }

/// <summary>How a try is paid. SAVE: the numbers.</summary>
public enum LuckyClawStateType { None = 0, Free = 1, Advertise = 2, Purchase = 3 }

/// <summary>The numbers name the machine's skins.</summary>
public enum LuckyClawBallColor { None = 0, Gold = 1, Blue = 2, Pink = 3 }

public sealed class LuckyClawConfig
{
    public int segmentId;
    public bool isActive;

    /// <summary>It opens above this level.</summary>
    public int minLevel;
    public List<DayOfWeek> activeDays = [];

    /// <summary>Icon and shop card both come while it is open, whatever this says.</summary>
    public ActivePlace activePlace;

    /// <summary>Days after which all progress is wiped.</summary>
    [Duration] public int resetDuration;

    /// <summary>The stages: the free ones, then those for films, then the paid ones.</summary>
    public List<LuckyClawRewards> rewards = [];
    public ShopItemModel_V2 rewardShopModel = new();

    public int CountOf(LuckyClawStateType type) => rewards.Count(stage => stage.stateType == type);

    /// <summary>The very first stage doesn't count as one; 0 where there is none.</summary>
    [JsonIgnore] public int FirstPaidStage => Math.Max(0, rewards.FindIndex(1, stage => stage.stateType == LuckyClawStateType.Purchase));
}

/// <summary>One stage.</summary>
public sealed class LuckyClawRewards
{
    // Keeps the sum of a stage's tickets a number, however many rounds were played.
    const double MostTickets = 1e12;

    public LuckyClawStateType stateType;
    public List<LuckyClawBundleReward> rewards = [];

    /// <summary>From the second round on, each round multiplies the chance of the special balls by it.</summary>
    public float specialRewardChanceRate;

    /// <summary>Each ball's, in their order: its weight, rounded up.</summary>
    public long[] Tickets(int round) =>
        [.. rewards.Select(ball => (long)Math.Ceiling(Math.Clamp(ball.chance * (ball.isSpecial && round > 0 ? Math.Pow(specialRewardChanceRate, round - 1) : 1), 0, MostTickets)))];

    public LuckyClawBundleReward Draw(int round, Random chance)
    {
        long[] tickets = Tickets(round);
        if (tickets.Sum() == 0) tickets = Tickets(0);
        long drawn = chance.NextInt64(tickets.Sum());
        return rewards[Array.FindIndex(tickets, count => (drawn -= count) < 0)];
    }

    internal string? FindFault() => !rewards.Any(ball => ball.chance > 0) ? "a stage needs a ball with a chance above 0"
        : !rewards.Any(ball => ball.isSpecial) ? "a stage needs a special ball" : null;
}

/// <summary>One ball.</summary>
public sealed class LuckyClawBundleReward
{
    public List<RewardItem> reward = [];

    /// <summary>For reports.</summary>
    public float token;
    public float chance;
    public bool isSpecial;
    public LuckyClawBallColor color;
}
