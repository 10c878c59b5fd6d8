namespace Wemble.Foundation;

/// <summary>
/// Finds the pictures of rewards and of the levels' difficulties. The board's room adds an extension method for the pictures of its pieces.
/// </summary>
public sealed class SpriteContainer(Run run)
{
    public Pictures Pictures { get; } = run.Get<Pictures>();

    /// <summary>
    /// Finds the version of a picture for a difficulty: "panel" for normal levels, "panel-hard" or "panel-super" for the others.
    /// </summary>
    public Picture GetSpriteByDifficulty(string name, DifficultyUi difficulty) => Pictures.Of(difficulty switch
    {
        DifficultyUi.Super => $"{name}-super",
        DifficultyUi.Difficult => $"{name}-hard",
        _ => name,
    });

    /// <summary>The icon of a reward. Null for types whose icon comes from their feature.</summary>
    public Picture? GetRewardIcon(RewardType type) => type switch
    {
        RewardType.Coin => Pictures.Of("coin"),
        RewardType.Star => Pictures.Of("star"),
        RewardType.Trowel => Pictures.Of("tool-trowel"),
        RewardType.Rake => Pictures.Of("tool-rake"),
        RewardType.WaterPipe => Pictures.Of("tool-pipe"),
        RewardType.Rocket => Pictures.Of("rocket"),
        RewardType.Bomb => Pictures.Of("bomb"),
        RewardType.Pinwheel => Pictures.Of("pinwheel-neutral"),
        RewardType.InfiniteHeart => Pictures.Of("heart-infinite"),
        RewardType.InfiniteRocket => Pictures.Of("rocket-infinite"),
        RewardType.InfiniteBomb => Pictures.Of("bomb-infinite"),
        RewardType.InfinitePinwheel => Pictures.Of("pinwheel-infinite"),
        _ => null,
    };
}
