using Wemble.Level;

namespace Wemble.Board;

public sealed partial class Grid
{
    /// <summary>Grass does not spread after a move while one of them still works.</summary>
    public Busy SpecialsAtWork { get; } = new("specials at work");

    /// <summary>Grows the grass. There from the start, since it counts from the first move.</summary>
    public BuxusController BuxusController { get; private set; } = null!;

    public HitQueue HitQueue => hitQueue ??= new(this);
    HitQueue? hitQueue;

    public BoosterPlacement Placement => placement ??= new(this);
    BoosterPlacement? placement;

    /// <summary>A tool went to work: it leaves the player's stock, unless a lesson gives it.</summary>
    public event Action<BoosterType> ToolUsed = _ => { };
    public event Action<BoosterType> ToolDone = _ => { };
    internal void TellToolUsed(BoosterType type) => ToolUsed(type);
    internal void TellToolDone(BoosterType type) => ToolDone(type);

    /// <summary>Tiles of a colour, also those under a chain, column by column.</summary>
    internal Cell[] CellsOfColour(MatchType colour) =>
        [.. Cells.Where(cell => cell.HasContent && IsTileOf(colour, (cell.CurrentItem as ICover)?.SubItem ?? cell.CurrentItem!))];

    static bool IsTileOf(MatchType colour, CellContent item) => CoreTypeHelper.IsSolidColorType(item.ItemType) && item.MatchType == colour;
}
