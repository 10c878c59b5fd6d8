using Wemble.Inventory;
using Wemble.Meta;

namespace Wemble.Events;

public sealed class DecorationMainPopupConfig
{
    public List<DecorationStep> steps = [];
}

/// <summary>A decoration that the player can buy at the fair.</summary>
/// <param name="amount">The price in the event's currency.</param>
/// <param name="previewTaskPath">The scene that shows the decoration before the player buys it.</param>
/// <param name="placementTaskPath">The scene that puts the decoration into the garden.</param>
public sealed record DecorationStep(int amount, string iconPath, string previewTaskPath, string placementTaskPath)
{
    public TaskModel GetPreviewTask() => DecorationEventConfig.LoadScene(previewTaskPath);
    public TaskModel GetPlacementTask() => DecorationEventConfig.LoadScene(placementTaskPath);
}

public sealed class DecorationEventProgressConfig
{
    /// <summary>The gifts on the progress bar, ordered by <see cref="DecorationEventProgressReward.giftPlacement"/>.</summary>
    public List<DecorationEventProgressReward> progressRewards = [];
}

/// <summary>A gift for placing decorations.</summary>
/// <param name="giftPlacement">How many decorations the player must have placed to get the gift.</param>
public sealed record DecorationEventProgressReward(int giftPlacement, string giftSpritePath, List<RewardItem> rewardItems);
