namespace Wemble.Foundation;

/// <summary>Finds the pictures of rewards and of the levels' difficulties. The board's room adds the pictures of its pieces.</summary>
public sealed class SpriteContainer(Run run)
{
    readonly Pictures pictures = run.Get<Pictures>();

    public Pictures Pictures => pictures;

    /// <summary>
    /// Finds the version of a picture for a difficulty: "panel" for normal levels, "panel-hard" or "panel-super" for the others.
    /// </summary>
    public Picture GetSpriteByDifficulty(string name, DifficultyUi difficulty) => pictures.Of(difficulty switch
    {
        DifficultyUi.Super => $"{name}-super",
        DifficultyUi.Difficult => $"{name}-hard",
        _ => name,
    });

    /// <summary>The icon of a reward. Null for types whose icon comes from their feature.</summary>
    public Picture? GetRewardIcon(RewardType type) => type switch
    {
        RewardType.Coin => pictures.Of("coin"),
        RewardType.Star => pictures.Of("star"),
        RewardType.Trowel => pictures.Of("tool-trowel"),
        RewardType.Rake => pictures.Of("tool-rake"),
        RewardType.WaterPipe => pictures.Of("tool-pipe"),
        RewardType.Rocket => pictures.Of("rocket"),
        RewardType.Bomb => pictures.Of("bomb"),
        RewardType.Pinwheel => pictures.Of("pinwheel-neutral"),
        RewardType.InfiniteHeart => pictures.Of("heart-infinite"),
        RewardType.InfiniteRocket => pictures.Of("rocket-infinite"),
        RewardType.InfiniteBomb => pictures.Of("bomb-infinite"),
        RewardType.InfinitePinwheel => pictures.Of("pinwheel-infinite"),
        _ => null,
    };
}
