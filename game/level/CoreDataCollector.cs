using Wemble.Board;

namespace Wemble.Level;

/// <summary>Figures of one level attempt that are sent in reports: the tools that were used, and the targets that are left.</summary>
public sealed class CoreDataCollector(LevelManager level)
{
    readonly Dictionary<BoosterType, int> usedTools = new()
    {
        [BoosterType.Rake] = 0, [BoosterType.WaterPipe] = 0, [BoosterType.Trowel] = 0,
    };

    public void IncreaseBoosterInMatchUsedCount(BoosterType type) => usedTools[type]++;
    public IReadOnlyDictionary<BoosterType, int> GetUsedBoosterInMatch() => usedTools;

    /// <returns>How many items of each target are still to be collected. The key is the target's type and colour, in one word.</returns>
    public Dictionary<string, int> GetLevelRemainedTarget() =>
        level.Targets.GetTargets()
            .AggregateBy(target => $"{target.Type}{target.Color}", 0, (sum, target) => sum + target.Left)
            .ToDictionary();
}
