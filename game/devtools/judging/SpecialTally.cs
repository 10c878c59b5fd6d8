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

    /// <summary>
    /// Counts the special that the next tap makes, or the specials from earlier taps that it uses. Must be called just before each tap.
    /// </summary>
    public void Count(Cell tapped)
    {
        ForgetRemovedSpecials();
        if (grid.SelectedTool != null) return;  // this tap uses the tool
        var chain = grid.ChainManager.ChainOf(tapped);
        bool isCombo = chain is { CanGenerateCombo: true };  // a combo uses up its specials and makes no new one
        bool makesSpecial = chain is { CanGenerateSpecialItem: true } && !isCombo;
        if (makesSpecial) MadeCount++;
        var tappedCells = chain?.Cells ?? [tapped];  // a special that touches no other special has no chain
        TappedCount += FindSpecials(tappedCells).Count(IsMadeByPlayer);  // adds nothing for a group of tiles
    }

    bool IsMadeByPlayer(CellContent special) => !specialsFromStart.Contains(special);

    /// <summary>
    /// Takes the specials that have left the board out of <see cref="specialsFromStart"/>. The game may use the same object again for a
    /// special that the player makes.
    /// </summary>
    void ForgetRemovedSpecials() => specialsFromStart.IntersectWith(FindSpecials(grid.Cells));

    static IEnumerable<CellContent> FindSpecials(IEnumerable<Cell> cells) =>
        cells.Where(cell => cell.HasContent).Select(cell => cell.CurrentItem!).Where(item => CoreTypeHelper.IsSpecialItem(item.ItemType));
}
