using Wemble.Board;
using Wemble.Level;

namespace Wemble.DevTools;

/// <summary>Made just before a tap, it remembers the board; asked once all has settled, it tells what the tap did.</summary>
public sealed class TapWatch
{
    readonly record struct Seen(CellContent Item, ItemType Type, int HitsLeft, int Column);

    readonly Grid grid;
    readonly Seen[] items;
    readonly (LevelTarget Target, int Left)[] targets;
    readonly int bubbles;

    public TapWatch(Grid grid, Cell tapped)
    {
        this.grid = grid;
        items = [.. Items.Select(item => new Seen(item, item.ItemType, item.HitsLeft, item.X))];
        targets = [.. grid.Targets.GetTargets().Select(target => (target, target.Left))];
        bubbles = Lying(ItemType.Bubble);
        Tool = grid.SelectedTool?.Type ?? BoosterType.None;
        if (Tool != BoosterType.None) return;
        IsCombo = grid.ChainManager.ChainOf(tapped) is { CanGenerateCombo: true };
        Fired = IsCombo ? grid.ChainManager.ChainOf(tapped)!.ComboItemType : SimpleMind.IsLoneSpecial(tapped) ? tapped.CurrentItem!.ItemType : ItemType.None;
    }

    /// <summary>What the player had in their hand.</summary>
    public BoosterType Tool { get; }

    /// <summary>The special or combo that was tapped; None for a group of tiles, and for a tool.</summary>
    public ItemType Fired { get; }
    public bool IsCombo { get; }

    public int TargetsServed => targets.Count(before => before.Target.Left < before.Left);

    /// <summary>Counted for the targets.</summary>
    public int Taken(ItemType type) => targets.Where(before => before.Target.Type == type).Sum(before => Math.Max(0, before.Left - before.Target.Left));

    /// <summary>Pieces that lost a layer or left.</summary>
    public int Hit(ItemType type) => items.Count(seen => seen.Type == type && (HasLeft(seen.Item) || seen.Item.HitsLeft < seen.HitsLeft));

    public int Gone(ItemType type) => items.Count(seen => seen.Type == type && HasLeft(seen.Item));

    /// <summary>Made, grown, blown or fallen in.</summary>
    public int Brought(ItemType type) => Lying(type) + Taken(type) - (type == ItemType.Bubble ? bubbles : items.Count(seen => seen.Type == type));

    /// <summary>Went through a portal. None: anything.</summary>
    public int Ferried(ItemType type) => items.Count(seen => (type == ItemType.None || seen.Type == type)
        && grid.Cells.Any(cell => cell.X == seen.Column && cell.PortalEntry?.X == seen.Item.X));

    IEnumerable<CellContent> Items => grid.Cells.Where(cell => cell.HasContent).Select(cell => cell.CurrentItem!.Master).Distinct();

    int Lying(ItemType type) => type == ItemType.Bubble ? grid.Cells.Count(cell => cell.HasBubble) : Items.Count(item => item.ItemType == type);

    static bool HasLeft(CellContent item) => item.IsRecycled || item.CurrentCell == null;
}
