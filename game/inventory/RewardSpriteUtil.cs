namespace Wemble.Inventory;

/// <summary>
/// Finds the picture of a reward. Stars and rewards outside the stock have none. Only tests use this.
/// </summary>
public static class RewardSpriteUtil
{
    public static Picture? GetRewardSprite(RewardItem rewardItem) =>
        rewardItem.Type == RewardType.Star ? null : MainContainer.SpriteContainer.GetRewardIcon(rewardItem.Type);
}
