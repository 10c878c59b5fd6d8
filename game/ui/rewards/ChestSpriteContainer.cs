namespace Wemble.Ui;

/// <summary>
/// The small pictures in the list of a chest's rewards. Boosters that are free for a while have the picture of the usual booster: the
/// list adds the infinity sign.
/// </summary>
public static class ChestSpriteContainer
{
    /// <summary>The picture of a reward. Null for rewards that are not in the player's stock, such as cosmetics.</summary>
    public static Picture? GetItemForChestDetail(RewardType type) => type switch
    {
        RewardType.InfiniteHeart => Run.Current.Get<Pictures>().Of("heart"),
        RewardType.InfiniteRocket => PictureOf(RewardType.Rocket),
        RewardType.InfiniteBomb => PictureOf(RewardType.Bomb),
        RewardType.InfinitePinwheel => PictureOf(RewardType.Pinwheel),
        >= RewardType.Coin and <= RewardType.Pinwheel or RewardType.Star => PictureOf(type),  // coins, tools, boosters, stars
        _ => null,
    };

    static Picture? PictureOf(RewardType type) => MainContainer.SpriteContainer.GetRewardIcon(type);
}
