using Wemble.Board;
using Wemble.Level;

namespace Wemble.DevTools;

/// <summary>
/// Finds out what one tap does to the board. Create it just before the tap, and ask it when nothing moves any more: it compares the board
/// with the one before.
/// </summary>
public sealed class TapWatch
{
    readonly record struct ItemBefore(CellContent Item, ItemType Type, int HitsLeft, int Column);

    readonly Grid grid;
    readonly ItemBefore[] itemsBefore;
    readonly (LevelTarget Target, int Left)[] targetsBefore;
    readonly int bubblesBefore;

    public TapWatch(Grid grid, Cell tapped)
    {
        this.grid = grid;
        itemsBefore = [.. Items.Select(item => new ItemBefore(item, item.ItemType, item.HitsLeft, Column: item.X))];
        targetsBefore = [.. grid.Targets.GetTargets().Select(target => (target, target.Left))];
        bubblesBefore = CountOnBoard(ItemType.Bubble);
        Tool = grid.SelectedTool?.Type ?? BoosterType.None;
        if (Tool != BoosterType.None) return;
        var chain = grid.ChainManager.ChainOf(tapped);
        if (chain is { CanGenerateCombo: true })
        {
            IsCombo = true;
            FiredSpecial = chain.ComboItemType;
        }
        else if (SimpleMind.IsLoneSpecial(tapped)) FiredSpecial = tapped.CurrentItem!.ItemType;
    }

    /// <summary>The tool that the player used, or None.</summary>
    public BoosterType Tool { get; }

    /// <summary>The special or combo that the player tapped. None for a group of tiles, and if a tool was used.</summary>
    public ItemType FiredSpecial { get; } = ItemType.None;
    public bool IsCombo { get; }

    /// <returns>For how many targets the tap collected something.</returns>
    public int CountTargetsHelped() => targetsBefore.Count(before => before.Target.Left < before.Left);

    /// <returns>How many items of this kind were collected for the targets.</returns>
    public int CountCollected(ItemType type) =>
        targetsBefore.Where(before => before.Target.Type == type).Sum(before => Math.Max(0, before.Left - before.Target.Left));

    /// <returns>How many items of this kind were damaged or removed.</returns>
    public int CountHit(ItemType type) =>
        itemsBefore.Count(before => before.Type == type && (HasLeftBoard(before.Item) || before.Item.HitsLeft < before.HitsLeft));

    public int CountRemoved(ItemType type) => itemsBefore.Count(before => before.Type == type && HasLeftBoard(before.Item));

    /// <returns>How many items of this kind have appeared on the board, including those that were collected at once.</returns>
    public int CountAdded(ItemType type)
    {
        int countBefore = type == ItemType.Bubble ? bubblesBefore : itemsBefore.Count(before => before.Type == type);
        return CountOnBoard(type) + CountCollected(type) - countBefore;
    }

    /// <returns>How many items of this kind went through a portal. None stands for any kind.</returns>
    public int CountMovedByPortal(ItemType type) =>
        itemsBefore.Count(before => (type == ItemType.None || before.Type == type) && HasMovedByPortal(before));

    /// <summary>Whether a portal leads from the item's old column to its new one.</summary>
    bool HasMovedByPortal(ItemBefore before) =>
        grid.Cells.Any(cell => cell.X == before.Column && cell.CellAfterPortal?.X == before.Item.X);

    /// <summary>All items on the board. An item that covers several cells is listed once.</summary>
    IEnumerable<CellContent> Items => grid.Cells.Where(cell => cell.HasContent).Select(cell => cell.CurrentItem!.Master).Distinct();

    /// <summary>Bubbles are counted by their cells, because they cover other items.</summary>
    int CountOnBoard(ItemType type)
    {
        if (type == ItemType.Bubble) return grid.Cells.Count(cell => cell.HasBubble);
        return Items.Count(item => item.ItemType == type);
    }

    static bool HasLeftBoard(CellContent item) => item.IsLeaving || item.CurrentCell == null;
}
