using Wemble.AdsAnalytics;
using Wemble.Board;
using Wemble.Shop;
using Wemble.Ui;
using static Wemble.Ui.Kit;

namespace Wemble.Level;

/// <summary>
/// The slot of one tool beside the board. A tap selects the tool, another tap puts it back. If the player has none, a tap offers to buy
/// some.
/// </summary>
sealed class ToolSlot(LevelParts parts, ToolKind kind, Slot slot, Tip tip, SlotAdvice advice) : Component
{
    readonly ITool tool = kind.MakeFor(parts.Grid);
    readonly string nameOfUnlockLevel = LevelName.Of(kind.UnlockLevel);
    bool isVideoOffered;

    public static Component Make(LevelParts parts, ToolKind kind, Look look)
    {
        ToolSlot? behaviour = null;
        var slot = Slot(kind.Picture, () => behaviour!.OnTapped(), look, size: 158);
        // The bubble is to the left of the slot in all languages, so its tail is always on the right.
        var bubble = Bubble(Speech(kind.Tip).OneLine(), Unmirrored.IsRightToLeft ? Tail.Start : Tail.End).Wide(440).FromLeft(0, .5f, -496);
        var part = SlotAdvice.Around(slot, out var advice).Holding(bubble);
        behaviour = part.Object.Add(new ToolSlot(parts, kind, slot, bubble.Object.Add(new Tip()), advice));
        return part;
    }

    bool IsUnlocked => parts.Level.CurrentLevelData.LevelNumber >= kind.UnlockLevel;

    /// <summary>Whether a lesson lets the player use this tool without having one.</summary>
    bool IsFree => parts.Lesson?.IsFree(tool.Type) == true;

    protected override void Enabled() => parts.Grid.ToolUsed += OnToolUsed;
    protected override void Disabled() => parts.Grid.ToolUsed -= OnToolUsed;

    protected override void Frame()
    {
        int count = Math.Max(kind.Stock, IsFree ? 1 : 0);
        if (!IsUnlocked) slot.Show(SlotState.Locked, labelText: nameOfUnlockLevel);
        else if (parts.Grid.SelectedTool == tool) slot.Show(SlotState.Chosen);
        else if (count > 0) slot.Show(SlotState.InStock, count);
        else slot.Show(isVideoOffered ? SlotState.ForVideo : SlotState.Empty, count);
    }

    /// <summary>Called when the board begins to use a tool.</summary>
    void OnToolUsed(BoosterType type)
    {
        if (type != tool.Type) return;
        if (!IsFree)
        {
            MainContainer.MetaInventory.Credit(kind.Reward, -1);
            LentTools.OnToolUsed(kind.Reward);  // a lent tool that was used isn't taken back later
        }
        advice.Hide();

        var level = parts.Level;
        level.CoreDataCollector.IncreaseBoosterInMatchUsedCount(type);
        var record = Run.Get<LevelAnalyticsPrefs>();
        switch (type)
        {
            case BoosterType.Trowel:
                level.TrowelUse++;
                record.UsedTrowelInOneRound = level.TrowelUse;
                break;
            case BoosterType.Rake:
                level.RakeUse++;
                record.UsedRakeInOneRound = level.RakeUse;
                break;
            default:
                level.WaterPipeUse++;
                record.UsedWaterPipeInOneRound = level.WaterPipeUse;
                break;
        }
        parts.Lesson?.FinishStep();
    }

    void OnTapped()
    {
        var level = parts.Level;
        bool areToolsLocked = level.IsTutorialLockBooster;
        if (areToolsLocked || level.Outcome != LevelOutcome.Playing) return;
        if (!IsUnlocked)
        {
            ShowTip();
            return;
        }

        var lessonStep = parts.Lesson?.CurrentStep;
        bool isForbiddenByLesson = lessonStep != null && !TutorialManager.StepGivesTool(lessonStep, tool.Type);
        if (isForbiddenByLesson) return;

        var selectedTool = parts.Grid.SelectedTool;
        if (selectedTool == tool)
        {
            parts.Grid.SelectTool(null);
            return;
        }
        if (selectedTool != null) return;  // the player has to deselect the other tool first

        if (kind.Stock > 0 || IsFree) Select();
        else if (isVideoOffered) RequestAndShowAd();
        else OfferPack();
    }

    void Select()
    {
        AnalyticsSourceSink.Source(kind.Currency, 1, AnalyticsSourceSink.ItemTypeMidLevel, AnalyticsSourceSink.ItemPartCore);
        parts.Grid.SelectTool(tool);
    }

    void ShowTip()
    {
        foreach (var otherTip in Object.Parent!.FindAllBelow<Tip>()) otherTip.Hide();
        tip.Show();
    }

    PowerupAdvController Video => field ??= new(parts.Level.IsTournamentMode());

    void RequestAndShowAd() => Video.Watch(OnVideoWatched);

    void OnVideoWatched()
    {
        isVideoOffered = false;
        int count = Video.GetRewardAmount(kind.Reward);
        if (IsGone || parts.Level.Outcome != LevelOutcome.Playing)
        {
            // The level ended during the video, so the player keeps the tool for other levels.
            MainContainer.MetaInventory.Credit(kind.Reward, count);
        }
        else
        {
            LentTools.Lend(kind.Reward, count);
            if (kind.Stock > 0) Select();  // the configured reward may be 0 tools
        }
        ReportRewardForVideo();
    }

    /// <summary>Reports to the analytics which kind of tool the player has got for a video.</summary>
    void ReportRewardForVideo() => Video.ReportComplete(SinkAndSourceData.Of(new Inventory.RewardItem(kind.Reward, 1)));

    void OfferPack()
    {
        AnalyticsPref.SaveLastTrigger(GameAnalytics.TriggerPowerUpPurchase, GameAnalytics.LocationInGame);
        AnalyticsSourceSinkPref.ItemType = AnalyticsSourceSink.ItemTypeMidLevel;
        var (count, coins) = kind.Pack;
        var notice = MainContainer.PopupManager.ShowDialog<PurchaseNoticePopup>(PurchaseNoticePopup.Path);
        notice.Config(kind.Name, kind.Picture, Kit.Times(count), kind.Name, coins);
        notice.OnButtonClicked = () =>
            CoinPurchase.Buy(notice, PurchasePageName.InMatch, new(kind.Reward, count), coins, AnalyticsSourceSinkPref.ItemPart1);
    }

    /// <summary>Recommends this tool. If the player has none, a rewarded video is offered for it.</summary>
    public void Hint()
    {
        if (!IsUnlocked) return;
        isVideoOffered = kind.Stock == 0 && Video.CanShowAd();
        advice.Show(raysStay: true);
    }

    public void StopHint()
    {
        isVideoOffered = false;
        advice.Hide();
    }
}
