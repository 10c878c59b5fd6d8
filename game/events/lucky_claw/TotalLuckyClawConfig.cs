using System.Text.Json.Serialization;
using Wemble.Inventory;
using Wemble.Shop;
using Wemble.Ui;

namespace Wemble.Events;

/// <summary>
/// The configuration of the lucky claw, with one entry for each segment of players. It comes from the server or from
/// content/data/LuckyClaw/. SAVE: don't rename, because the server uses these names too.
/// </summary>
public sealed class TotalLuckyClawConfig : CachingAbTestable<TotalLuckyClawConfig>, IChecked
{
    public List<LuckyClawConfig> luckyClawConfigs = [];

    public static TotalLuckyClawConfig Current =>
        LocalizationUtil.LoadSingleConfig<TotalLuckyClawConfig>("LuckyClaw", nameof(TotalLuckyClawConfig))!.TryToGetConfigFromAbTestRepo();

    public override string GetKey() => "lucky_claw_config";

    public string? FindFault()
    {
        if (luckyClawConfigs.Count == 0) return "it needs stages";
        if (luckyClawConfigs.Any(config => config.rewards.Count == 0)) return "it needs stages";
        var stages = luckyClawConfigs.SelectMany(config => config.rewards);
        return stages.Select(stage => stage.FindFault()).FirstOrDefault(fault => fault != null);
    }
}

/// <summary>Where the claw can be opened: on the map, in the shop or both.</summary>
public enum ActivePlace { Meta = 0, Shop = 1, Both = 2 }

/// <summary>How the player pays for a try: not at all, with a rewarded video, or with money. SAVE: don't change the numbers.</summary>
public enum LuckyClawStateType { None = 0, Free = 1, Advertise = 2, Purchase = 3 }

/// <summary>The numbers are also the names of the machine's skins.</summary>
public enum LuckyClawBallColor { None = 0, Gold = 1, Blue = 2, Pink = 3 }

/// <summary>The claw for one segment of players.</summary>
public sealed class LuckyClawConfig
{
    public int segmentId;
    public bool isActive;

    /// <summary>The claw opens when the player is past this level.</summary>
    public int minLevel;
    public List<DayOfWeek> activeDays = [];

    /// <summary>Not used now: while the claw is open, it is always both on the map and in the shop.</summary>
    public ActivePlace activePlace;

    /// <summary>How many days the player's progress lasts before it is deleted.</summary>
    [Duration] public int resetDuration;

    /// <summary>The stages, in this order: free ones, stages for rewarded videos, and stages for money.</summary>
    public List<LuckyClawRewards> rewards = [];

    /// <summary>What the player buys in the store to pay for one try.</summary>
    public ShopItemModel_V2 rewardShopModel = new();

    public int CountStages(LuckyClawStateType type) => rewards.Count(stage => stage.stateType == type);

    /// <summary>The index of the first stage for money, not counting stage 0. It is 0 if there is none.</summary>
    [JsonIgnore] public int FirstPaidStage => Math.Max(0, rewards.FindIndex(1, stage => stage.stateType == LuckyClawStateType.Purchase));
}

/// <summary>
/// A stage of the claw: the balls from which a try draws. A free stage has one try. The others last until a ball with a cosmetic is drawn.
/// </summary>
public sealed class LuckyClawRewards
{
    /// <summary>The most tickets of one ball. Without this limit, their sum would overflow after very many rounds.</summary>
    const double MaxTickets = 1e12;

    public LuckyClawStateType stateType;
    public List<LuckyClawBundleReward> rewards = [];

    /// <summary>
    /// The chance of the special balls is multiplied by this number after each try that hasn't finished the stage, except the first one.
    /// </summary>
    public float specialRewardChanceRate;

    /// <summary>How many tickets each ball has in the draw. A ball with more tickets is drawn more often.</summary>
    /// <param name="round">How many tries the player has already had in this stage.</param>
    public long[] Tickets(int round) => [.. rewards.Select(ball => TicketsOf(ball, round))];

    long TicketsOf(LuckyClawBundleReward ball, int round)
    {
        double factor = ball.isSpecial && round > 0 ? Math.Pow(specialRewardChanceRate, round - 1) : 1;
        return (long)Math.Ceiling(Math.Clamp(ball.chance * factor, 0, MaxTickets));
    }

    public LuckyClawBundleReward Draw(int round, Random random)
    {
        // The tickets of the special balls depend on the round. If no ball has a ticket in this round, use the tickets of the first round.
        long[] tickets = Tickets(round);
        if (tickets.Sum() == 0) tickets = Tickets(round: 0);

        // Draw a ticket, and find the ball to which it belongs.
        long ticket = random.NextInt64(tickets.Sum());
        int index = 0;
        while (ticket >= tickets[index])
        {
            ticket -= tickets[index];
            index++;
        }
        return rewards[index];
    }

    internal string? FindFault()
    {
        if (!rewards.Any(ball => ball.chance > 0)) return "a stage needs a ball with a chance above 0";
        if (!rewards.Any(ball => ball.isSpecial)) return "a stage needs a special ball";
        return null;
    }
}

/// <summary>A ball, and the rewards in it.</summary>
public sealed class LuckyClawBundleReward
{
    public List<RewardItem> reward = [];

    /// <summary>A number that is only sent with reports.</summary>
    public float token;
    public float chance;

    /// <summary>Whether this is the golden ball.</summary>
    public bool isSpecial;
    public LuckyClawBallColor color;
}
