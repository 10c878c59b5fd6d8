using Wemble.Board;
using Wemble.Host;
using Wemble.Level;

namespace Wemble.Ui;

/// <summary>Which tune fits the hour on the map, and which the level.</summary>
static class TuneChoice
{
    const int Morning = 6, Evening = 18;

    static readonly ItemType[] playful =
    [
        ItemType.Balloon, ItemType.ColoredBalloon, ItemType.Ladybug, ItemType.Egg, ItemType.Chicks, ItemType.Frog, ItemType.Snail, ItemType.CatStatue,
    ];

    public static string ForMap(Clock clock) => clock.Now.Hour is >= Morning and < Evening ? "map" : "map-evening";

    public static string ForLevel(LevelRuntimeModel? level)
    {
        if (level == null) return "level-flow";
        if (level.DifficultyUi != DifficultyUi.Normal) return "level-hard";
        return level.LevelTargets.Exists(t => playful.Contains(t.TargetType)) ? "level-play" : "level-flow";
    }
}
