using Wemble.Ui;

namespace Wemble.Level;

/// <summary>
/// An A/B test that changes the number of moves of some levels. Read from content/data/AbTestLevelMove/, unless the server sends its own.
/// </summary>
public sealed class AbTestLevelMoveConfig : CachingAbTestable<AbTestLevelMoveConfig>
{
    public AbTestLevelMoveModel abTestLevelMoveModel { get; set; } = new();

    public static AbTestLevelMoveConfig Current =>
        LocalizationUtil.LoadConfigsBasedOnGameID<AbTestLevelMoveConfig>("AbTestLevelMove/")[0].TryToGetConfigFromAbTestRepo();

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
