using Wemble.Inventory;
using Wemble.Meta;

namespace Wemble.Events;

public sealed class DecorationMainPopupConfig
{
    public List<DecorationStep> steps = [];
}

/// <summary>One decoration.</summary>
/// <param name="amount">Its price in the event's currency.</param>
public sealed record DecorationStep(int amount, string iconPath, string previewTaskPath, string placementTaskPath)
{
    public TaskModel GetPreviewTask() => DecorationEventConfig.SceneAt(previewTaskPath);
    public TaskModel GetPlacementTask() => DecorationEventConfig.SceneAt(placementTaskPath);
}

public sealed class DecorationEventProgressConfig
{
    /// <summary>In rising order; the last one ends the bar.</summary>
    public List<DecorationEventProgressReward> progressRewards = [];
}

/// <param name="giftPlacement">So many decorations earn it.</param>
public sealed record DecorationEventProgressReward(int giftPlacement, string giftSpritePath, List<RewardItem> rewardItems);
