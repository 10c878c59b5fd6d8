using Wemble.Board;

namespace Wemble.DevTools;

/// <summary>Any group that makes a combo, else any that leaves a special, else any at all; with no group, a lone special.</summary>
public sealed class SimpleMind(Random chance) : IBotMind
{
    public Cell? Choose(Grid grid)
    {
        var best = grid.ChainManager.Chains.GroupBy(Priority).MinBy(group => group.Key)?.ToList();
        return best != null ? HeadOf(best[chance.Next(best.Count)]) : grid.Cells.FirstOrDefault(IsLoneSpecial);
    }

    static int Priority(ChainInfo chain) => chain.CanGenerateCombo ? 0 : chain.CanGenerateSpecialItem ? 1 : 2;

    /// <summary>The lowest cell of its column furthest right: a group's special appears there.</summary>
    static Cell HeadOf(ChainInfo chain) => chain.Cells.MaxBy(cell => (cell.X, cell.Y))!;

    internal static bool IsLoneSpecial(Cell cell) =>
        cell is { HasContent: true, ChainKey: < 0 } && Level.CoreTypeHelper.IsSpecialItem(cell.CurrentItem!.ItemType);
}
