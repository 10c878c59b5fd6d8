namespace Wemble.Level;

/// <summary>
/// An A/B test in which the server changes the number of moves of some levels. Without the server, all levels keep their own number.
/// </summary>
public sealed class AbTestLevelMoveConfig : CachingAbTestable<AbTestLevelMoveConfig>
{
    public AbTestLevelMoveModel abTestLevelMoveModel { get; set; } = new();

    public override string GetKey() => "level-move-config-key";

    /// <summary>The number of moves for this level. Null if the level's own number applies.</summary>
    public int? MovesOf(int level) =>
        abTestLevelMoveModel.isActive ? abTestLevelMoveModel.levelMovePair.Find(pair => pair.levelNumber == level)?.levelMove : null;
}

public sealed class AbTestLevelMoveModel
{
    public bool isActive { get; set; }
    public List<LevelMovePair> levelMovePair { get; set; } = [];
}

public sealed class LevelMovePair
{
    public int levelNumber { get; set; }
    public int levelMove { get; set; }
}
