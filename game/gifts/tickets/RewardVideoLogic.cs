using Wemble.AdsAnalytics;
using Wemble.Meta;
using static Wemble.Gifts.RewardVideoPref;

namespace Wemble.Gifts;

/// <summary>
/// The garden cinema: the player gets a ticket and some coins for each watched video. After three tickets, the next video is golden and
/// brings a larger reward. A cycle begins with the first ticket, and ends with the golden video or after a day. Then the tickets are gone.
/// </summary>
public sealed class RewardVideoLogic(Run run)
{
    public const int TicketsBeforeGold = 3, TicketCoins = 100, GoldCoins = 200, GoldHeartMinutes = 20;

    static readonly TimeSpan cycleDuration = TimeSpan.FromDays(1);

    /// <summary>The server's settings if it has sent any, else the game's own.</summary>
    public RewardAdInfo Config { get => field ??= LocalConfig; private set; }

    RewardAdInfo LocalConfig => run.Get<Assets>().Load<RewardAdInfo>("data/Tickets/RewardVideoConfig")!;
    DateTimeOffset Now => run.Clock.Now;

    /// <summary>Whether the cinema has an icon on the map. It disappears when the player has won the last level of the game.</summary>
    public bool IsOpen
    {
        get
        {
            if (!Config.IsActive) return false;
            int level = MainContainer.MetaInventory.LastLevel;
            return level >= Config.StartLevel && level <= run.Get<MetaDataRepository>().MaxLevel;
        }
    }

    /// <summary>The tickets that the player has got in the current cycle.</summary>
    public int Tickets => IsVideoDayStart ? TicketCount : 0;

    /// <summary>Whether the next video is the golden one.</summary>
    public bool IsVip => Tickets >= TicketsBeforeGold;

    /// <summary>Whether the player can watch a video now. After each ticket there is a waiting time.</summary>
    public bool HasVideo => Tickets == 0 || TimeToNextVideo <= TimeSpan.Zero;

    public TimeSpan TimeToNextVideo => LastVideoFinishedTime - Now + TimeSpan.FromMinutes(Config.TimeToSeeVideoInMin);

    /// <summary>The time until the current cycle ends and the player loses the tickets.</summary>
    public TimeSpan TimeLeftInCycle => StartVideoDay - Now + cycleDuration;

    /// <summary>
    /// How many tickets the dialog has shown last. If there is a new one, the dialog animates it. It begins with the highest number, so
    /// that nothing is animated when the dialog first opens.
    /// </summary>
    internal int TicketsSeen { get; set; } = TicketsBeforeGold;

    /// <summary>Called each time when the map is built. Reads the server's settings.</summary>
    public void Init() => Config = ABTestRepository.AdvData.Read<RewardAdInfo>() ?? LocalConfig;

    /// <summary>Removes the tickets one day after the player got the first.</summary>
    public void CheckState()
    {
        bool hasCycleStarted = IsVideoDayStart;
        if (!hasCycleStarted) return;
        bool isOver = TimeLeftInCycle <= TimeSpan.Zero;

        // If the player has set the clock back by more than a day, the tickets would stay for too long.
        bool wouldLastTooLong = StartVideoDay - Now > cycleDuration;
        if (isOver || wouldLastTooLong) ClearCurrentData();
    }

    /// <summary>Called when a video was watched. Adds a ticket, or removes all tickets after the golden video.</summary>
    public void SeeVideoFinished()
    {
        bool wasGoldenVideo = IsVip;
        if (wasGoldenVideo)
        {
            ClearCurrentData();
            return;
        }
        bool hasCycleStarted = IsVideoDayStart;
        if (!hasCycleStarted) StartCycle();
        LastVideoFinishedTime = Now;
        TicketCount++;
    }

    /// <summary>The stored values call a cycle a "video day".</summary>
    void StartCycle()
    {
        StartVideoDay = Now;
        IsVideoDayStart = true;
        TicketCount = 0;
    }

    /// <summary>Ends the cycle: removes all tickets, and the player can watch the next video at once.</summary>
    public void ClearCurrentData()
    {
        IsVideoDayStart = false;
        TicketCount = 0;
        GoldVideoCount = 0;

        // Set both times to the past, so that the player needn't wait.
        StartVideoDay = Now.AddDays(-5);
        LastVideoFinishedTime = Now.AddDays(-1);
    }
}
