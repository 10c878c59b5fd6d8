namespace Wemble.Foundation;

/// <summary>Which picture stands for what: rewards, the three looks of a level. The board adds its pieces.</summary>
public sealed class SpriteContainer(Run run)
{
    readonly Pictures pictures = run.Get<Pictures>();

    public Pictures Pictures => pictures;

    /// <summary>"panel" is "panel-hard" and "panel-super" in the other looks.</summary>
    public Picture GetSpriteByDifficulty(string name, DifficultyUi difficulty) => pictures.Of(difficulty switch
    {
        DifficultyUi.Super => $"{name}-super",
        DifficultyUi.Difficult => $"{name}-hard",
        _ => name,
    });

    /// <summary>Null for kinds whose feature has a picture of its own.</summary>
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
