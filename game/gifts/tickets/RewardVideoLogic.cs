using Wemble.AdsAnalytics;
using Wemble.Meta;
using static Wemble.Gifts.RewardVideoPref;

namespace Wemble.Gifts;

/// <summary>The garden cinema: each film is a ticket, and after three within a day the fourth is golden.</summary>
public sealed class RewardVideoLogic(Run run)
{
    public const int TicketsBeforeGold = 3, TicketCoins = 100, GoldCoins = 200, GoldHeartMinutes = 20;

    static readonly TimeSpan cycle = TimeSpan.FromDays(1);

    public RewardAdInfo Config { get => field ??= Own; private set; }

    RewardAdInfo Own => run.Get<Assets>().Load<RewardAdInfo>("data/Tickets/RewardVideoConfig")!;
    DateTimeOffset Now => run.Clock.Now;

    /// <summary>It closes for who has won the last level.</summary>
    public bool IsOpen => Config.IsActive && MainContainer.MetaInventory.LastLevel is var level && level >= Config.StartLevel && level <= run.Get<MetaDataRepository>().MaxLevel;

    public int Tickets => IsVideoDayStart ? TicketCount : 0;
    public bool IsVip => Tickets >= TicketsBeforeGold;
    public bool HasVideo => Tickets == 0 || TimeToNextVideo <= TimeSpan.Zero;

    public TimeSpan TimeToNextVideo => LastVideoFinishedTime - Now + TimeSpan.FromMinutes(Config.TimeToSeeVideoInMin);
    public TimeSpan TimeOfTheCycle => StartVideoDay - Now + cycle;

    /// <summary>With each map.</summary>
    public void Init() => Config = ABTestRepository.AdvData.Read<RewardAdInfo>() ?? Own;

    /// <summary>Ends a cycle after a day. If it begins more than a day from now, the clock was set back since: then it ends, too.</summary>
    public void CheckState()
    {
        if (IsVideoDayStart && (TimeOfTheCycle <= TimeSpan.Zero || TimeOfTheCycle > 2 * cycle)) ClearCurrentData();
    }

    public void SeeVideoFinished()
    {
        if (IsVip)
        {
            ClearCurrentData();
            return;
        }
        if (!IsVideoDayStart) (StartVideoDay, IsVideoDayStart, TicketCount) = (Now, true, 0);
        LastVideoFinishedTime = Now;
        TicketCount++;
    }

    public void ClearCurrentData()
    {
        (IsVideoDayStart, TicketCount, GoldVideoCount) = (false, 0, 0);
        (StartVideoDay, LastVideoFinishedTime) = (Now.AddDays(-5), Now.AddDays(-1));
    }

    /// <summary>How many tickets the dialog showed last: a newer one drops into its place.</summary>
    internal int TicketsSeen { get; set; } = TicketsBeforeGold;
}
