using Wemble.AdsAnalytics;
using Wemble.Board;
using Wemble.Shop;
using Wemble.Ui;
using static Wemble.Ui.Kit;

namespace Wemble.Level;

/// <summary>One of the three tools beside the board: chosen by a tap, laid back by another, bought when none is left.</summary>
sealed class ToolSlot(LevelParts parts, ToolKind kind, Slot slot, Tip tip, SlotAdvice advice) : Component
{
    readonly ITool tool = kind.MakeFor(parts.Grid);
    readonly string opening = LevelName.Of(kind.UnlockLevel);
    bool isFilmOffered;

    public static Component Make(LevelParts parts, ToolKind kind, Look look)
    {
        ToolSlot? life = null;
        var slot = Slot(kind.Picture, () => life!.Tapped(), look, size: 158);
        var bubble = Bubble(Speech(kind.Tip).OneLine(), Unmirrored.IsReadFromRight ? Tail.Start : Tail.End).Wide(440).FromLeft(0, .5f, -496);
        var part = SlotAdvice.Around(slot, out var advice).Holding(bubble);
        life = part.Object.Add(new ToolSlot(parts, kind, slot, bubble.Object.Add(new Tip()), advice));
        return part;
    }

    bool IsOpen => parts.Level.CurrentLevelData.LevelNumber >= kind.UnlockLevel;
    bool IsFree => parts.Lesson?.IsFree(tool.Type) == true;

    protected override void Enabled() => parts.Grid.ToolUsed += Used;
    protected override void Disabled() => parts.Grid.ToolUsed -= Used;

    protected override void Frame()
    {
        int count = Math.Max(kind.Stock, IsFree ? 1 : 0);
        if (!IsOpen) slot.Show(SlotState.Closed, words: opening);
        else if (parts.Grid.SelectedTool == tool) slot.Show(SlotState.Chosen);
        else slot.Show(count > 0 ? SlotState.InStock : isFilmOffered ? SlotState.ForVideo : SlotState.Empty, count);
    }

    /// <summary>The board has begun to use it.</summary>
    void Used(BoosterType type)
    {
        if (type != tool.Type) return;
        if (!IsFree)
        {
            MainContainer.MetaInventory.Credit(kind.Reward, -1);
            LentTools.Used(kind.Reward);
        }
        advice.Hide();
        var level = parts.Level;
        level.CoreDataCollector.IncreaseBoosterInMatchUsedCount(type);
        if (type == BoosterType.Trowel) level.TrowelUse++;
        else if (type == BoosterType.Rake) level.RakeUse++;
        else level.WaterPipeUse++;
        // Only now: the lesson says whether the tool was free.
        parts.Lesson?.Finish();
    }

    void Tapped()
    {
        var level = parts.Level;
        if (level.IsTutorialLockBooster || level.recentlyStateChanged) return;
        if (!IsOpen) ShowTip();
        else if (parts.Lesson?.CurrentStep is { } step && !TutorialManager.Gives(step, tool.Type)) return;
        else if (parts.Grid.SelectedTool == tool) parts.Grid.SelectTool(null);
        else if (parts.Grid.SelectedTool != null) return;
        else if (kind.Stock > 0 || IsFree) Choose();
        else if (isFilmOffered) RequestAndShowAd();
        else OfferPack();
    }

    void Choose()
    {
        AnalyticsSourceSink.Source(kind.Currency, 1, AnalyticsSourceSink.ItemTypeMidLevel, AnalyticsSourceSink.ItemPartCore);
        parts.Grid.SelectTool(tool);
    }

    void ShowTip()
    {
        foreach (var other in Object.Parent!.FindAllBelow<Tip>()) other.Hide();
        tip.Show();
    }

    PowerupAdvController Film => field ??= new(parts.Level.IsTournamentMode());

    void RequestAndShowAd() => Film.Watch(() =>
    {
        isFilmOffered = false;
        int count = Film.GetRewardAmount(kind.Reward);
        if (IsGone || parts.Level.recentlyStateChanged) MainContainer.MetaInventory.Credit(kind.Reward, count);  // too late to lend it for this level
        else
        {
            LentTools.Lend(kind.Reward, count);
            if (kind.Stock > 0) Choose();
        }
        Film.ReportComplete(SinkAndSourceData.Of(new Inventory.RewardItem(kind.Reward, 1)));
    });

    void OfferPack()
    {
        AnalyticsPref.SaveLastTrigger(GameAnalytics.TriggerPowerUpPurchase, GameAnalytics.LocationInGame);
        var (count, coins) = kind.Pack;
        AnalyticsSourceSinkPref.ItemType = AnalyticsSourceSink.ItemTypeMidLevel;
        var notice = MainContainer.PopupManager.ShowDialog<PurchaseNoticePopup>(PurchaseNoticePopup.Path);
        notice.Config(kind.Name, kind.Picture, Kit.Times(count), BoosterUnlock.WordsOf(kind.Reward), coins);
        notice.OnButtonClicked = () => Purchase.Buy(notice, PurchasePageName.InMatch, new(kind.Reward, count), coins, parts.Level.PlaceName);
    }

    /// <summary>It would help now. Who has none may watch a film for it.</summary>
    public void Hint()
    {
        if (!IsOpen) return;
        isFilmOffered = kind.Stock == 0 && Film.CanShowAd();
        advice.Show(stays: true);
    }

    public void StopHint()
    {
        isFilmOffered = false;
        advice.Hide();
    }
}
