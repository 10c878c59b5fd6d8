using Wemble.Level;

namespace Wemble.Board;

public sealed partial class Grid
{
    /// <summary>Held by every special while it works. Grass doesn't grow after a move as long as any special still works.</summary>
    public Busy SpecialsAtWork { get; } = new("specials at work");

    /// <summary>Fires the specials that a combo has made.</summary>
    public HitQueue HitQueue => field ??= new(this);

    /// <summary>Puts the specials on the board that the player gets for boosters, a continue or a streak of wins.</summary>
    public BoosterPlacement Placement => field ??= new(this);

    /// <summary>The cells with a tile of this colour, column by column. Tiles under a cover are included.</summary>
    internal Cell[] CellsOfColour(MatchType colour) =>
        [.. Cells.Where(cell => cell.HasContent && HasTileOfColour(cell.CurrentItem!, colour))];

    static bool HasTileOfColour(CellContent item, MatchType colour)
    {
        var tile = (item as ICover)?.SubItem ?? item;
        return CoreTypeHelper.IsSolidColorType(tile.ItemType) && tile.MatchType == colour;
    }
}
