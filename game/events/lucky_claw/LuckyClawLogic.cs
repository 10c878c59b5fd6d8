using Wemble.AdsAnalytics;
using Wemble.Inventory;
using Wemble.LiveOps;
using Wemble.Shop;

namespace Wemble.Events;

/// <summary>Uncle Pinwheel's machine: on its days a few free tries, then tries for films until the golden ball, then paid ones.</summary>
public sealed class LuckyClawLogic(Run run)
{
    public const string Seller = "lucky-claw";

    /// <summary>Null: the player's segment has no claw.</summary>
    public LuckyClawConfig? Config { get; private set; }

    /// <summary>Decided when the map is built; it holds until the next one.</summary>
    public bool IsActive { get; private set; }

    /// <summary>Drawn and owed, and still to be shown.</summary>
    public Queue<ClawTry> Unshown { get; } = [];

    public LuckyClawRewards Stage => Config!.rewards[Math.Clamp(LuckyClawPref.Stage, 0, Config.rewards.Count - 1)];

    public bool IsNextTryFree => IsActive && Stage.stateType == LuckyClawStateType.Free;

    public bool IsMetaActive() => Config?.activePlace is ActivePlace.Meta or ActivePlace.Both;
    public bool IsShopActive() => Config?.activePlace is ActivePlace.Shop or ActivePlace.Both;

    static LuckyClawConfig? ConfigOfSegment() => TotalLuckyClawConfig.Current.luckyClawConfigs.Find(config => config.segmentId == SegmentDeterminator.GetSegmentID());

    public void Start()
    {
        Config = ConfigOfSegment();
        IsActive = Config != null && Activate(Config);
        if (IsActive) LuckyClawReminders.Schedule(Config!.activeDays);
    }

    bool Activate(LuckyClawConfig config)
    {
        var now = run.Clock.Utc;
        var today = LocalTime.Of(now).Date;
        bool isOpen = config.isActive && MainContainer.MetaInventory.LastLevel > config.minLevel && config.activeDays.Contains(today.DayOfWeek);
        var visit = TimeSpan.FromDays(config.resetDuration);
        if (isOpen) LuckyClawPref.Period.TryReopen();
        if (!isOpen || now - LuckyClawPref.CycleStart > visit) LuckyClawPref.Period.End();
        LuckyClawPref.IsActive = isOpen;
        if (!isOpen) return false;
        if (LuckyClawPref.CycleStart == null)
        {
            LuckyClawPref.CycleStart = now;
            LuckyClawPref.Period.Begin(now, now + visit);
        }
        LuckyClawPref.FinishTimePerDay = LocalTime.At(today.AddDays(1).AddSeconds(-1));
        return true;
    }

    /// <summary>Draw, progress and prize are one save; the show comes after.</summary>
    public void Try(LuckyClawStateType type)
    {
        var ball = Stage.Draw(LuckyClawPref.Round, run.GameRandom);
        if (type == LuckyClawStateType.Free || ball.reward.Exists(reward => reward.Type == RewardType.Cosmetic))
        {
            GoToNextStage();
            UpdateState(type, ball);
        }
        else LuckyClawPref.Round++;
        Owe(type, ball);
    }

    void GoToNextStage() => (LuckyClawPref.Round, LuckyClawPref.Stage) = (0, Math.Min(LuckyClawPref.Stage + 1, Config!.rewards.Count - 1));

    /// <summary>After a try that has advanced the stage.</summary>
    void UpdateState(LuckyClawStateType type, LuckyClawBundleReward ball)
    {
        int films = Config!.CountOf(LuckyClawStateType.Advertise);
        switch (type)
        {
            case LuckyClawStateType.Free when ++LuckyClawPref.FreeAmount >= Config.CountOf(type):
                LuckyClawPref.State = films > 0 ? LuckyClawStateType.Advertise : LuckyClawStateType.Purchase;
                break;
            case LuckyClawStateType.Advertise when ++LuckyClawPref.AdWatchedAmount >= films:
                LuckyClawPref.State = LuckyClawStateType.Purchase;
                break;
            case LuckyClawStateType.Purchase:
                LuckyClawPref.PurchaseAmount++;
                if (ball.isSpecial) LuckyClawPref.Stage = Config.FirstPaidStage;
                LuckyClawReports.PaidStageWon(ball);
                break;
        }
    }

    void Owe(LuckyClawStateType type, LuckyClawBundleReward ball)
    {
        Unshown.Enqueue(new(ball, MainContainer.OwedRewards.Owe(new("VideoReward", "Default"), ball.reward)));
        LuckyClawReports.Tried(type, ball);
    }

    public PurchaseModel PaidTry() => new(Config!.rewardShopModel.MarketSku, Config.rewardShopModel.price) { Seller = Seller, Page = PurchasePageName.MetaSpecialIcon };

    /// <summary>An order that is settled after the claw was wiped draws from the paid stage all the same, and moves nothing on.</summary>
    public void Settle(Sale sale)
    {
        Config ??= ConfigOfSegment();
        var config = Config ?? TotalLuckyClawConfig.Current.luckyClawConfigs[0];
        if (Config != null && LuckyClawPref.State == LuckyClawStateType.Purchase) Try(LuckyClawStateType.Purchase);
        else Owe(LuckyClawStateType.Purchase, config.rewards[config.FirstPaidStage].Draw(round: 0, run.GameRandom));
        sale.Debt = Unshown.Last().Prize;
        LuckyClawReports.Paid(sale, config.rewardShopModel, Unshown.Last().Ball);
    }
}

public sealed record ClawTry(LuckyClawBundleReward Ball, Debt Prize)
{
    /// <summary>In which the gift dialog shows it.</summary>
    public string Skin => Ball.color == LuckyClawBallColor.None ? "" : $"{Ball.color}_ball".ToLowerInvariant();
}

/// <summary>The claw's films, and how many there are in a day.</summary>
public sealed class LuckyClawAdvController() : BaseAdvController<LuckyClawAdvConfig>(VideoAdType.LuckyClaw, "lucky_claw");
