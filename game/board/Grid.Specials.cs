using Wemble.Level;

namespace Wemble.Board;

public sealed partial class Grid
{
    /// <summary>Held by every special while it works. Grass doesn't grow after a move as long as any special still works.</summary>
    public Busy SpecialsAtWork { get; } = new("specials at work");

    /// <summary>Lets the grass grow. It exists from the start, because it has to see the first move.</summary>
    public BuxusController BuxusController { get; private set; } = null!;

    public HitQueue HitQueue => hitQueue ??= new(this);
    HitQueue? hitQueue;

    public BoosterPlacement Placement => placement ??= new(this);
    BoosterPlacement? placement;

    /// <summary>Raised when a tool starts its work. It is then taken from the player's stock, unless a lesson gives it for free.</summary>
    public event Action<BoosterType> ToolUsed = _ => { };

    /// <summary>Raised when a tool has finished its work.</summary>
    public event Action<BoosterType> ToolDone = _ => { };
    internal void RaiseToolUsed(BoosterType type) => ToolUsed(type);
    internal void RaiseToolDone(BoosterType type) => ToolDone(type);

    /// <summary>The cells with a tile of this colour, column by column. Tiles under a cover are included.</summary>
    internal Cell[] CellsOfColour(MatchType colour) =>
        [.. Cells.Where(cell => cell.HasContent && HasTileOfColour(cell.CurrentItem!, colour))];

    static bool HasTileOfColour(CellContent item, MatchType colour)
    {
        var tile = (item as ICover)?.SubItem ?? item;
        return CoreTypeHelper.IsSolidColorType(tile.ItemType) && tile.MatchType == colour;
    }
}
