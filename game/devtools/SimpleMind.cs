using Wemble.Board;
using Wemble.Level;

namespace Wemble.DevTools;

/// <summary>
/// Prefers groups that make a combo, then groups that leave a special, then any others, and draws one of the best kind. If there is no
/// group, it taps a special.
/// </summary>
public sealed class SimpleMind(Random chance) : IBotMind
{
    public Cell? Choose(Grid grid)
    {
        var bestGroups = grid.ChainManager.Chains.GroupBy(RankOf).MinBy(sameRank => sameRank.Key)?.ToList();
        if (bestGroups == null) return grid.Cells.FirstOrDefault(IsLoneSpecial);
        return CellToTap(bestGroups[chance.Next(bestGroups.Count)]);
    }

    /// <summary>Ranks a group. 0 is the best rank.</summary>
    static int RankOf(ChainInfo chain)
    {
        if (chain.CanGenerateCombo) return 0;
        return chain.CanGenerateSpecialItem ? 1 : 2;
    }

    /// <summary>Any cell of the group could be tapped. This bot always takes the lowest one in the rightmost column.</summary>
    static Cell CellToTap(ChainInfo chain) => chain.Cells.MaxBy(cell => (cell.X, cell.Y))!;

    /// <summary>Whether the cell holds a special that touches no other special, so that a tap fires it alone.</summary>
    internal static bool IsLoneSpecial(Cell cell) =>
        cell is { HasContent: true, ChainKey: < 0 } && CoreTypeHelper.IsSpecialItem(cell.CurrentItem!.ItemType);
}
