using Wemble.Board;
using Wemble.Level;

namespace Wemble.DevTools;

/// <summary>
/// Counts the specials that a player makes in a level, and how many of them the player taps, alone or in a combo. Specials that lay on the
/// board from the start don't count, and neither do specials that are set off by others.
/// </summary>
public sealed class SpecialTally(Grid grid)
{
    readonly HashSet<CellContent> specialsFromStart = [.. FindSpecials(grid.Cells)];

    public int MadeCount { get; private set; }
    public int TappedCount { get; private set; }

    /// <summary>Must be called just before each tap.</summary>
    public void Count(Cell tapped)
    {
        // Forget the specials that have left the board. The game may use their objects again for new specials, which do count.
        specialsFromStart.IntersectWith(FindSpecials(grid.Cells));
        if (grid.SelectedTool != null) return;  // this tap uses the tool
        var chain = grid.ChainManager.ChainOf(tapped);
        if (chain is { CanGenerateSpecialItem: true, CanGenerateCombo: false }) MadeCount++;
        TappedCount += FindSpecials(chain?.Cells ?? [tapped]).Count(special => !specialsFromStart.Contains(special));
    }

    static IEnumerable<CellContent> FindSpecials(IEnumerable<Cell> cells) =>
        cells.Where(cell => cell.HasContent).Select(cell => cell.CurrentItem!).Where(item => CoreTypeHelper.IsSpecialItem(item.ItemType));
}
