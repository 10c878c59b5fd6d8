namespace Wemble.Level;

/// <summary>Other move budgets for single levels, on trial. The game ships without any; the server may send some.</summary>
public sealed class AbTestLevelMoveConfig : CachingAbTestable<AbTestLevelMoveConfig>
{
    public AbTestLevelMoveModel abTestLevelMoveModel { get; set; } = new();

    public override string GetKey() => "level-move-config-key";

    /// <summary>Null when the level keeps its own.</summary>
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
