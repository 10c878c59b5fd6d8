using Wemble.Board;

namespace Wemble.Level;

/// <summary>Chooses the music for a level.</summary>
static class TuneChoice
{
    /// <summary>Levels with one of these targets get more cheerful music.</summary>
    static readonly ItemType[] cheerfulTargets =
    [
        ItemType.Balloon, ItemType.ColoredBalloon, ItemType.Ladybug, ItemType.Egg,
        ItemType.Chicks, ItemType.Frog, ItemType.Snail, ItemType.CatStatue,
    ];

    public static string ForLevel(LevelRuntimeModel level)
    {
        if (level.DifficultyUi != DifficultyUi.Normal) return "level-hard";
        return level.LevelTargets.Exists(target => cheerfulTargets.Contains(target.TargetType)) ? "level-play" : "level-flow";
    }
}
