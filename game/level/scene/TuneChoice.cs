using Wemble.Board;

namespace Wemble.Level;

/// <summary>Which tune fits a level.</summary>
static class TuneChoice
{
    static readonly ItemType[] playful =
    [
        ItemType.Balloon, ItemType.ColoredBalloon, ItemType.Ladybug, ItemType.Egg, ItemType.Chicks, ItemType.Frog, ItemType.Snail, ItemType.CatStatue,
    ];

    public static string ForLevel(LevelRuntimeModel level)
    {
        if (level.DifficultyUi != DifficultyUi.Normal) return "level-hard";
        return level.LevelTargets.Exists(t => playful.Contains(t.TargetType)) ? "level-play" : "level-flow";
    }
}
