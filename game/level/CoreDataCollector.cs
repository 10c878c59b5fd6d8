using Wemble.Board;

namespace Wemble.Level;

/// <summary>Figures of one level for its reports.</summary>
public sealed class CoreDataCollector(LevelManager level)
{
    readonly Dictionary<BoosterType, int> used = new() { [BoosterType.Rake] = 0, [BoosterType.WaterPipe] = 0, [BoosterType.Trowel] = 0 };

    public void IncreaseBoosterInMatchUsedCount(BoosterType type) => used[type]++;
    public IReadOnlyDictionary<BoosterType, int> GetUsedBoosterInMatch() => used;

    /// <summary>What is left of each target, by its kind and colour.</summary>
    public Dictionary<string, int> GetLevelRemainedTarget() =>
        level.Targets.GetTargets().AggregateBy(target => $"{target.Type}{target.Color}", 0, (left, target) => left + target.Left).ToDictionary();
}
