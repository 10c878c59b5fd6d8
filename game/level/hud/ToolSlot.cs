using Wemble.AdsAnalytics;
using Wemble.Board;
using Wemble.Foundation;
using Wemble.Host;
using Wemble.Inventory;
using Wemble.Shop;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Level;

/// <summary>One of the three tools beside the board: chosen by a tap, laid back by another, bought when none is left.</summary>
sealed class ToolSlot(LevelParts parts, ITool tool, Slot slot, Tip tip) : Component
{
    sealed record Kind(string Key, string Picture, int OpensAt, RewardType Reward);

    readonly Kind kind = KindOf(tool.Type);
    bool isFilmOffered;

    static Kind KindOf(BoosterType type) => type switch
    {
        BoosterType.Trowel => new("trowel", "tool-trowel", 10, RewardType.Trowel),
        BoosterType.Rake => new("rake", "tool-rake", 13, RewardType.Rake),
        _ => new("waterpipe", "tool-pipe", 17, RewardType.WaterPipe),
    };

    public static Component Make(LevelParts parts, ITool tool, Look look)
    {
        ToolSlot? life = null;
        var kind = KindOf(tool.Type);
        var slot = Slot(kind.Picture, () => life!.Tapped(), look, size: 158);
        // Towards the board, which lies to the left in both languages.
        int left = Run.Current.Get<Reading>().RightToLeft ? 1 : 0;
        var bubble = Bubble(TipOf(tool.Type)).Wide(380).At(left, .5f, left == 0 ? -400 : 400);
        var part = Layers(slot, bubble);
        part.Object.Add(life = new ToolSlot(parts, tool, slot, bubble.Object.Add(new Tip())));
        return part;
    }

    // The terms of trowel and rake are crossed.
    static string TipOf(BoosterType type) => type switch
    {
        BoosterType.Trowel => LocalizationTerms.Core.Powerup.RakeTips,
        BoosterType.Rake => LocalizationTerms.Core.Powerup.TrowelTips,
        _ => LocalizationTerms.Core.Powerup.WaterpipeTips,
    };

    string Name => tool.Type switch
    {
        BoosterType.Trowel => LocalizationTerms.General.Utils.Rake,
        BoosterType.Rake => LocalizationTerms.General.Utils.Trowel,
        _ => LocalizationTerms.General.Utils.Waterpipe,
    };

    static MetaInventory Inventory => MainContainer.MetaInventory;
    bool IsOpen => parts.Level.CurrentLevelData.LevelNumber >= kind.OpensAt;
    bool IsFree => parts.Lesson?.IsFree(tool.Type) == true;

    int Stock
    {
        get => tool.Type switch { BoosterType.Trowel => Inventory.Trowel, BoosterType.Rake => Inventory.Rake, _ => Inventory.WaterPipe };
        set
        {
            if (tool.Type == BoosterType.Trowel) Inventory.Trowel = value;
            else if (tool.Type == BoosterType.Rake) Inventory.Rake = value;
            else Inventory.WaterPipe = value;
        }
    }

    (int Count, int Coins) Pack
    {
        get
        {
            var prices = MainContainer.GameEconomyConfig;
            return tool.Type switch
            {
                BoosterType.Trowel => (prices.BoosterTrowelCount, prices.BoosterTrowelBuyCoin),
                BoosterType.Rake => (prices.BoosterRakeCount, prices.BoosterRakeBuyCoin),
                _ => (prices.BoosterWaterPipeCount, prices.BoosterWaterPipeBuyCoin),
            };
        }
    }

    protected override void Enabled() => parts.Grid.ToolUsed += Used;
    protected override void Disabled() => parts.Grid.ToolUsed -= Used;

    protected override void Frame() => slot.Show(
        !IsOpen ? SlotState.Closed
        : parts.Grid.SelectedTool == tool ? SlotState.Chosen
        : Stock > 0 || IsFree ? SlotState.InStock
        : isFilmOffered ? SlotState.ForFilm : SlotState.Empty, Math.Max(Stock, IsFree ? 1 : 0));

    /// <summary>The board has begun to use it.</summary>
    void Used(BoosterType type)
    {
        if (type != tool.Type) return;
        if (!IsFree)
        {
            Stock--;
            LentTools.Used(kind.Reward);
        }
        var level = parts.Level;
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
        if (!IsOpen) tip.Show();
        else if (parts.Lesson is { IsTutorialShown: true } && !IsFree) return;
        else if (parts.Grid.SelectedTool == tool) parts.Grid.SelectTool(null);
        else if (parts.Grid.SelectedTool != null) return;
        else if (Stock > 0 || IsFree) parts.Grid.SelectTool(tool);
        else if (isFilmOffered) RequestAndShowAd();
        else OfferPack();
    }

    static RewardedVideos Videos => Run.Current.Get<RewardedVideos>();

    void RequestAndShowAd() => Videos.RequestAndShowAdv(VideoAdType.PowerUp, () =>
    {
        isFilmOffered = false;
        LentTools.Lend(kind.Reward);
        parts.Grid.SelectTool(tool);
    });

    void OfferPack()
    {
        AnalyticsPref.SaveLastTrigger(GameAnalytics.TriggerPowerUpPurchase, GameAnalytics.LocationInGame);
        var (count, coins) = Pack;
        AnalyticsSourceSinkPref.ItemType = AnalyticsSourceSink.ItemTypeMidLevel;
        var notice = MainContainer.PopupManager.ShowDialog<PurchaseNoticePopup>(PurchaseNoticePopup.Path);
        notice.Config(Name, kind.Picture, $"x{count}", Name, coins);
        notice.OnButtonClicked = () => Purchase.Buy(notice, PurchasePageName.InMatch, new(kind.Reward, count), coins, parts.Level.PlaceName);
    }

    /// <summary>It would help now. Who has none may watch a film for it.</summary>
    public void Hint()
    {
        if (!IsOpen) return;
        isFilmOffered = Videos.CanShowAd(VideoAdType.PowerUp);
        Begin(slot.Hint());
    }
}
