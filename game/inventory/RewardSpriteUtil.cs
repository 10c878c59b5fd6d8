namespace Wemble.Inventory;

/// <summary>The picture of a reward on offers. Stars and all that is no stock have none: the offer keeps its own.</summary>
public static class RewardSpriteUtil
{
    public static Picture? GetRewardSprite(RewardItem rewardItem) =>
        rewardItem.Type == RewardType.Star ? null : MainContainer.SpriteContainer.GetRewardIcon(rewardItem.Type);
}
