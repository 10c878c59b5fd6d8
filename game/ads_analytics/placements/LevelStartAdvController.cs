namespace Wemble.AdsAnalytics;

/// <summary>A booster to take into the level.</summary>
public sealed class LevelStartAdvController() : BaseAdvController<LevelStartAdvConfig>(VideoAdType.LevelStart, "Level_start")
{
    /// <summary>The kinds that the player has come far enough for, as the board numbers its items.</summary>
    public IEnumerable<int> PossibleBoosters() =>
        Config.possibleBoosters.OfType<PossibleBooster>().Where(booster => booster.startLevel <= MainContainer.MetaInventory.LastLevel).Select(booster => booster.type);
}

public sealed class LevelStartAdvConfig : BaseAdvConfig
{
    public PossibleBooster?[] possibleBoosters = [];
}

public sealed class PossibleBooster
{
    public int startLevel = 7, type;
}
