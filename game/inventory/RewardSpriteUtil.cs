namespace Wemble.Inventory;

/// <summary>
/// Finds the picture of a reward for an offer. Stars and rewards outside the stock have none, so the offer shows its own picture.
/// </summary>
public static class RewardSpriteUtil
{
    public static Picture? GetRewardSprite(RewardItem rewardItem) =>
        rewardItem.Type == RewardType.Star ? null : MainContainer.SpriteContainer.GetRewardIcon(rewardItem.Type);
}
