namespace Wemble.AdsAnalytics;

/// <summary>Offers a video for a booster before a level starts.</summary>
public sealed class LevelStartAdvController() : BaseAdvController<LevelStartAdvConfig>(VideoAdType.LevelStart, "Level_start")
{
    /// <summary>The boosters that can be offered at the player's level, as numbers of the board's <c>ItemType</c>.</summary>
    public IEnumerable<int> PossibleBoosters() => Config.possibleBoosters
        .OfType<PossibleBooster>()
        .Where(booster => booster.startLevel <= MainContainer.MetaInventory.LastLevel)
        .Select(booster => booster.type);
}

public sealed class LevelStartAdvConfig : BaseAdvConfig
{
    public PossibleBooster?[] possibleBoosters = [];
}

public sealed class PossibleBooster
{
    public int startLevel = 7, type;
}
