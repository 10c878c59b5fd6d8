using Wemble.AdsAnalytics;
using Wemble.Inventory;
using Wemble.LiveOps;
using Wemble.Shop;

namespace Wemble.Events;

/// <summary>
/// The lucky claw: a machine that draws a ball with rewards. It is open on certain weekdays. The player goes through stages with different
/// balls. The first stages are free and have one try each. In later ones each try costs a rewarded video, and in the last ones money. A
/// stage that isn't free ends when a ball with a cosmetic is drawn: the golden one.
/// </summary>
public sealed class LuckyClawLogic(Run run)
{
    public const string Seller = "lucky-claw";

    /// <summary>Null if there is no claw for the player's segment.</summary>
    public LuckyClawConfig? Config { get; private set; }

    /// <summary>Whether the claw is open. Decided when the map is built.</summary>
    public bool IsActive { get; private set; }

    /// <summary>Tries whose ball is already drawn, but that the player hasn't seen yet. The rewards are already owed.</summary>
    public Queue<ClawTry> UnshownTries { get; } = [];

    /// <summary>The balls that the next try can draw.</summary>
    public LuckyClawRewards CurrentStage => Config!.rewards[Math.Clamp(LuckyClawPref.Stage, 0, Config.rewards.Count - 1)];

    public bool IsNextTryFree => IsActive && CurrentStage.stateType == LuckyClawStateType.Free;

    // Where the configuration wants to show the claw, whether it is open or not.
    public bool IsMetaActive() => Config?.activePlace is ActivePlace.Meta or ActivePlace.Both;
    public bool IsShopActive() => Config?.activePlace is ActivePlace.Shop or ActivePlace.Both;

    static LuckyClawConfig? FindConfigOfSegment() =>
        TotalLuckyClawConfig.Current.luckyClawConfigs.Find(config => config.segmentId == SegmentDeterminator.GetSegmentID());

    /// <summary>Called when the map is built.</summary>
    public void Start()
    {
        Config = FindConfigOfSegment();
        IsActive = Config != null && OpenOrClose(Config);
        if (IsActive) LuckyClawReminders.Schedule(Config!.activeDays);
    }

    /// <summary>Opens or closes the claw for today. When it closes, the player's progress ends.</summary>
    /// <returns>Whether the claw is open.</returns>
    bool OpenOrClose(LuckyClawConfig config)
    {
        var now = run.Clock.Utc;
        var today = LocalTime.Of(now).Date;
        bool hasLevel = MainContainer.MetaInventory.LastLevel > config.minLevel;
        bool isOpen = config.isActive && hasLevel && config.activeDays.Contains(today.DayOfWeek);

        if (isOpen) LuckyClawPref.Period.TryReopen();  // restores progress that ended too early because the clock was wrong
        var maxProgressAge = TimeSpan.FromDays(config.resetDuration);
        bool isProgressOver = !isOpen || now - LuckyClawPref.ProgressStart > maxProgressAge;
        if (isProgressOver) LuckyClawPref.Period.End();  // deletes the progress, also ProgressStart, but keeps a copy for TryReopen

        LuckyClawPref.IsActive = isOpen;
        if (!isOpen) return false;
        bool hasProgress = LuckyClawPref.ProgressStart != null;
        if (!hasProgress) BeginProgress(config, now);
        var lastSecondOfToday = today.AddDays(1).AddSeconds(-1);
        LuckyClawPref.ClosingTime = LocalTime.At(lastSecondOfToday);
        return true;
    }

    static void BeginProgress(LuckyClawConfig config, DateTimeOffset now)
    {
        LuckyClawPref.ProgressStart = now;
        LuckyClawPref.Period.Begin(now, EndOfProgress(config, start: now));  // keeps the dates for TryReopen
    }

    /// <summary>The progress lasts until the next day on which the claw is closed, but no longer than resetDuration.</summary>
    static DateTimeOffset EndOfProgress(LuckyClawConfig config, DateTimeOffset start)
    {
        for (int days = 1; days <= config.resetDuration; days++)
        {
            var day = LocalTime.Of(start).Date.AddDays(days);
            if (!config.activeDays.Contains(day.DayOfWeek)) return LocalTime.At(day);
        }
        return start.AddDays(config.resetDuration);
    }

    /// <summary>Draws a ball. The progress and the rewards are saved at once. The animation comes later and changes nothing.</summary>
    public ClawTry DrawFromCurrentStage(LuckyClawStateType paidWith)
    {
        var ball = CurrentStage.Draw(LuckyClawPref.Round, run.GameRandom);

        // The player has one try in a free stage. In the other stages, the player can go on until a ball with a cosmetic is drawn.
        bool hasCosmetic = ball.reward.Exists(reward => reward.Type == RewardType.Cosmetic);
        bool isStageFinished = paidWith == LuckyClawStateType.Free || hasCosmetic;
        if (isStageFinished)
        {
            GoToNextStage();
            UpdateState(paidWith, lastBall: ball);
        }
        else LuckyClawPref.Round++;
        return RecordTry(paidWith, ball);
    }

    void GoToNextStage()
    {
        LuckyClawPref.Round = 0;
        LuckyClawPref.Stage = Math.Min(LuckyClawPref.Stage + 1, Config!.rewards.Count - 1);
    }

    /// <summary>
    /// Called after the player has gone on to the next stage. Counts the finished stage, and decides how the player pays for the next.
    /// </summary>
    void UpdateState(LuckyClawStateType paidWith, LuckyClawBundleReward lastBall)
    {
        int videoStages = Config!.CountStages(LuckyClawStateType.Advertise);
        switch (paidWith)
        {
            case LuckyClawStateType.Free:
                LuckyClawPref.FinishedFreeStages++;
                if (LuckyClawPref.FinishedFreeStages < Config.CountStages(LuckyClawStateType.Free)) break;
                LuckyClawPref.State = videoStages > 0 ? LuckyClawStateType.Advertise : LuckyClawStateType.Purchase;
                break;

            case LuckyClawStateType.Advertise:
                LuckyClawPref.FinishedVideoStages++;
                if (LuckyClawPref.FinishedVideoStages >= videoStages) LuckyClawPref.State = LuckyClawStateType.Purchase;
                break;

            case LuckyClawStateType.Purchase:
                LuckyClawPref.FinishedPaidStages++;

                // Other balls may contain cosmetics too. Only after the golden one do the stages for money start again.
                if (lastBall.isSpecial) LuckyClawPref.Stage = Config.FirstPaidStage;
                LuckyClawReports.PaidStageFinished(lastBall);
                break;
        }
    }

    /// <summary>Owes the player the rewards in the ball, and keeps the try until the player has seen it.</summary>
    ClawTry RecordTry(LuckyClawStateType paidWith, LuckyClawBundleReward ball)
    {
        // Reports call the prizes of all tries "VideoReward", even if the player has watched no video.
        var owedGoods = MainContainer.OwedRewards.Owe(source: new("VideoReward", "Default"), ball.reward);
        var finishedTry = new ClawTry(ball, owedGoods);
        UnshownTries.Enqueue(finishedTry);
        LuckyClawReports.Tried(paidWith, ball);
        return finishedTry;
    }

    /// <summary>The order for a try that the player pays for with money.</summary>
    public PurchaseModel CreateOrder() =>
        new(Config!.rewardShopModel.MarketSku, Config.rewardShopModel.price) { Seller = Seller, Page = PurchasePageName.MetaSpecialIcon };

    /// <summary>Called when the store has confirmed the payment for a try, which may be days after the purchase. Draws the ball.</summary>
    public void Settle(Sale sale)
    {
        Config ??= FindConfigOfSegment();  // it is only set when the map is built
        var usableConfig = Config ?? TotalLuckyClawConfig.Current.luckyClawConfigs[0];  // the player's segment may have no claw any more

        // Since the purchase, the claw may have closed or gone back to its free stages.
        bool isAtPaidStage = Config != null && LuckyClawPref.State == LuckyClawStateType.Purchase;
        var paidTry = isAtPaidStage ? DrawFromCurrentStage(LuckyClawStateType.Purchase) : DrawFromFirstPaidStage(usableConfig);
        sale.OwedGoods = paidTry.OwedGoods;
        LuckyClawReports.Paid(sale, usableConfig.rewardShopModel, paidTry.Ball);
    }

    ClawTry DrawFromFirstPaidStage(LuckyClawConfig config)
    {
        var ball = config.rewards[config.FirstPaidStage].Draw(round: 0, run.GameRandom);
        return RecordTry(LuckyClawStateType.Purchase, ball);
    }
}

/// <summary>One try at the claw: the ball that was drawn, and those of its rewards that the player hasn't got yet.</summary>
public sealed record ClawTry(LuckyClawBundleReward Ball, Debt OwedGoods)
{
    /// <summary>The name of the ball's picture in the gift dialog. Without a colour, the dialog shows its usual box.</summary>
    public string Skin => Ball.color == LuckyClawBallColor.None ? "" : $"{Ball.color}_ball".ToLowerInvariant();
}

/// <summary>Decides whether the player can watch a rewarded video for the claw now. The number per day is limited.</summary>
public sealed class LuckyClawAdvController() : BaseAdvController<LuckyClawAdvConfig>(VideoAdType.LuckyClaw, "lucky_claw");
