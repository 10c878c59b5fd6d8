using Wemble.Board;
using Wemble.Level;

namespace Wemble.DevTools;

/// <summary>
/// The specials that a player made, and how many of these were tapped, alone or in a combo. Those that the level laid ready count
/// for neither; one that another special sets off was not tapped.
/// </summary>
public sealed class SpecialTally(Grid grid)
{
    readonly HashSet<CellContent> laidReady = [.. Specials(grid.Cells)];

    public int Made { get; private set; }
    public int Tapped { get; private set; }

    /// <summary>Just before the tap.</summary>
    public void Count(Cell tapped)
    {
        laidReady.IntersectWith(Specials(grid.Cells));  // what has gone may come back from the pool as a new one
        if (grid.SelectedTool != null) return;
        var chain = grid.ChainManager.ChainOf(tapped);
        if (chain is { CanGenerateSpecialItem: true, CanGenerateCombo: false }) Made++;
        Tapped += Specials(chain?.Cells ?? [tapped]).Count(special => !laidReady.Contains(special));
    }

    static IEnumerable<CellContent> Specials(IEnumerable<Cell> cells) =>
        cells.Where(cell => cell.HasContent).Select(cell => cell.CurrentItem!).Where(item => CoreTypeHelper.IsSpecialItem(item.ItemType));
}
