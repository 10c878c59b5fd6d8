namespace Wemble.Ui;

/// <summary>The small pictures in the list of what a chest holds. An endless kind has the picture of the plain one: its line adds the sign.</summary>
public static class ChestSpriteContainer
{
    /// <summary>Null for what is no stock.</summary>
    public static Picture? GetItemForChestDetail(RewardType type) => type switch
    {
        RewardType.InfiniteHeart => Run.Current.Get<Pictures>().Of("heart"),
        RewardType.InfiniteRocket => PictureOf(RewardType.Rocket),
        RewardType.InfiniteBomb => PictureOf(RewardType.Bomb),
        RewardType.InfinitePinwheel => PictureOf(RewardType.Pinwheel),
        >= RewardType.Coin and <= RewardType.Pinwheel or RewardType.Star => PictureOf(type),
        _ => null,
    };

    static Picture? PictureOf(RewardType type) => MainContainer.SpriteContainer.GetRewardIcon(type);
}
