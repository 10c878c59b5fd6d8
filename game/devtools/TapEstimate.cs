using Wemble.Board;
using Wemble.Level;

namespace Wemble.DevTools;

/// <summary>
/// Estimates how much one tap helps to reach the level's targets, without playing it. Call <see cref="Reset"/>, add what the tap would
/// clear or fire, then read <see cref="Value"/>. Tiles are the plain coloured items here, and pieces are all others that can be hit.
/// </summary>
sealed class TapEstimate(Grid grid)
{
    /// <summary>How much it is worth to clear a cell below an item that has to fall to an exit.</summary>
    const double ValueOfClearedWay = 1.2;

    /// <summary>
    /// What the tap has already hit, so that it isn't counted twice. The cell is only set for pieces of which each cell counts.
    /// </summary>
    readonly HashSet<(CellContent Item, Cell? Cell)> hits = [];

    /// <summary>How many items the tap would collect for each target. A piece that needs several hits counts as a fraction.</summary>
    readonly Dictionary<LevelTarget, double> collected = [];
    double valueOfClearedWays;

    /// <summary>How many hits the tap makes, also on items that no target needs.</summary>
    public int HitCount { get; private set; }

    /// <summary>The estimate for the tap. Items beyond the number that a target still needs don't count.</summary>
    public double Value => valueOfClearedWays + collected.Sum(entry => Math.Min(entry.Value, entry.Key.Left) * WeightOf(entry.Key));

    /// <summary>The value of everything that the targets still need.</summary>
    public double ValueOfAllTargets => grid.Targets.GetTargets().Sum(target => target.Left * WeightOf(target));

    /// <summary>Pieces weigh more than tiles, because they need more taps. A target's last three items also weigh more.</summary>
    static double WeightOf(LevelTarget target)
    {
        int weight = CoreTypeHelper.IsSolidColorType(target.Type) ? 1 : 3;
        return weight * (target.Left <= 3 ? 1.5 : 1);
    }

    /// <summary>How many items the target would still need after the tap.</summary>
    public double LeftAfterTap(LevelTarget target) => Math.Max(0, target.Left - collected.GetValueOrDefault(target));

    public bool WinsTheLevel => grid.Targets.GetTargets().All(target => LeftAfterTap(target) == 0);

    public void Reset()
    {
        hits.Clear();
        collected.Clear();
        HitCount = 0;
        valueOfClearedWays = 0;
    }

    /// <summary>Adds a tile that is cleared with its group, and the pieces beside it, which are hit.</summary>
    public void AddTile(Cell cell, MatchType colour)
    {
        var tile = cell.CurrentItem;
        if (tile == null) return;
        bool isNewHit = CountIfNotHitYet(tile);
        if (!isNewHit) return;
        CollectTile(cell, tile);
        foreach (var neighbour in cell.GetNeighbours())
        {
            var piece = neighbour.CurrentItem?.Master;  // the whole piece, if it covers several cells
            if (piece != null && IsHitByNeighbour(piece, colour)) HitPiece(neighbour, piece);
        }
    }

    /// <summary>Adds what a special hits when it is tapped alone.</summary>
    public void AddSpecial(Cell cell, CellContent special)
    {
        Collect(special.ItemType, special.MatchType, 1);  // some targets want the specials themselves
        switch (special.ItemType)
        {
            case ItemType.Rocket: HitLine(cell, isHorizontal: special is IRocket { IsHorizontal: true }, linesBeside: 0); break;
            case ItemType.Bomb: HitSquare(cell, radius: 2); break;
            case ItemType.DiscoBall: ClearColour(special.MatchType); break;
        }
    }

    /// <summary>Adds what a combo of specials hits. It fires from the first cell of the group.</summary>
    public void AddCombo(ChainInfo chain)
    {
        var cell = chain.Cells[0];
        foreach (var part in chain.Cells) Collect(part.CurrentItem!.ItemType, part.CurrentItem.MatchType, 1);
        switch (chain.ComboItemType)
        {
            case ItemType.DoubleRocket:
                HitLine(cell, isHorizontal: true, linesBeside: 0);
                HitLine(cell, isHorizontal: false, linesBeside: 0);
                break;
            case ItemType.RocketAndBomb:
                // The direction is Both if the group has several rockets.
                if (chain.RocketBombDirection != RocketBombDirection.Vertical) HitLine(cell, isHorizontal: true, linesBeside: 1);
                if (chain.RocketBombDirection != RocketBombDirection.Horizontal) HitLine(cell, isHorizontal: false, linesBeside: 1);
                break;
            case ItemType.DoubleBomb:
                HitSquare(cell, radius: 3);
                break;
            case ItemType.DoubleDiscoBall:
                HitSquare(cell, radius: 13);  // the whole board
                break;
            default:
                // A pinwheel (DiscoBall) with a rocket or a bomb turns all tiles of its colour into rockets or bombs. Each of them is
                // estimated to hit only the cells around it.
                foreach (var other in grid.Cells)
                    if (other.CurrentItem is SolidColor tile && tile.MatchType == chain.ComboColor) HitSquare(other, radius: 1);
                break;
        }
    }

    /// <summary>Estimates the value of hitting the piece in this cell once, by clearing a tile beside it.</summary>
    /// <param name="neededColour">The colour that the tile must have. Null if any colour hits the piece, or none does.</param>
    public double ValueOfHitByNeighbour(Cell cell, out MatchType? neededColour)
    {
        var piece = cell.CurrentItem!.Master;
        neededColour = null;

        // If both yellow and red tiles hit the piece, it is assumed that tiles of every colour do.
        bool isHitByAnyColour = IsHitByNeighbour(piece, MatchType.Yellow) && IsHitByNeighbour(piece, MatchType.Red);
        if (!isHitByAnyColour)
        {
            neededColour = FirstColourThatHits(piece);
            if (neededColour == null) return 0;
        }
        Reset();
        HitPiece(cell, piece);
        double value = Value;
        Reset();  // this hit was only tried out
        return value;
    }

    static MatchType? FirstColourThatHits(CellContent piece)
    {
        for (var colour = MatchType.Yellow; colour <= MatchType.Orange; colour++)
            if (IsHitByNeighbour(piece, colour)) return colour;
        return null;
    }

    /// <summary>Whether a piece is hit when a tile of this colour is cleared beside it.</summary>
    static bool IsHitByNeighbour(CellContent item, MatchType colour) => item switch
    {
        ICover cover => cover.SubItem?.MatchType == colour,
        YarnBasket basket => basket.BallColours.Contains(colour),
        Chicks { IsOpen: true } => item.MatchType == colour,
        SoftDrink => false,
        { Piece: { HasColour: true } } => item.MatchType == colour,
        { Piece: { } piece } => !piece.IsSpecial && !piece.WantsSpecials && !piece.LeavesByExits,
        _ => !CoreTypeHelper.IsSolidColorType(item.ItemType),
    };

    void ClearColour(MatchType colour)
    {
        foreach (var cell in grid.Cells)
            if (cell.CurrentItem is SolidColor tile && tile.MatchType == colour) AddTile(cell, colour);
    }

    /// <param name="linesBeside">How many lines on each side are hit too.</param>
    void HitLine(Cell from, bool isHorizontal, int linesBeside)
    {
        foreach (var cell in grid.Cells)
        {
            int distance = isHorizontal ? cell.Y - from.Y : cell.X - from.X;
            if (Math.Abs(distance) <= linesBeside) HitCell(cell);
        }
    }

    void HitSquare(Cell middle, int radius)
    {
        foreach (var cell in grid.Cells)
            if (Math.Abs(cell.X - middle.X) <= radius && Math.Abs(cell.Y - middle.Y) <= radius) HitCell(cell);
    }

    /// <summary>Adds a special's hit on this cell to the estimate.</summary>
    void HitCell(Cell cell)
    {
        if (!cell.IsExist) return;
        var item = cell.CurrentItem?.Master;  // the whole item, if it covers several cells
        if (item == null) return;
        if (CoreTypeHelper.IsSolidColorType(item.ItemType))
        {
            if (CountIfNotHitYet(item)) CollectTile(cell, item);
            return;
        }
        bool isImmuneToSpecials = item.ItemType is ItemType.Watermelon or ItemType.WatermelonGiant or ItemType.SoftDrink;
        if (!isImmuneToSpecials) HitPiece(cell, item);
    }

    void CollectTile(Cell cell, CellContent tile)
    {
        Collect(tile.ItemType, tile.MatchType, 1);
        if (cell.HasBubble) Collect(ItemType.Bubble, MatchType.None, 1);
        AddClearedWayToExit(cell);
    }

    /// <summary>Adds one hit on a piece. If the piece still needs three hits, for example, this counts as a third of it.</summary>
    void HitPiece(Cell cell, CellContent piece)
    {
        // These kinds give one item for each of their cells that the tap hits. Other pieces count only one hit for each tap.
        bool givesItemPerCell = piece.ItemType is ItemType.EggBasket or ItemType.LadybugCreator || piece is YarnBasket;
        bool isNewHit = givesItemPerCell ? CountIfNotHitYet(piece, cell) : CountIfNotHitYet(piece);
        if (!isNewHit) return;

        // Whichever ball the tap takes out of a yarn basket, the estimate counts one in the colour of the first ball.
        if (piece is YarnBasket basket) Collect(ItemType.YarnItem, basket.BallColours.FirstOrDefault(), 1);
        else
        {
            double amount = givesItemPerCell ? 1 : 1.0 / Math.Max(1, piece.HitsLeft);
            Collect(CollectedTypeOf(piece.ItemType), piece.MatchType, amount);
        }
        if (piece.HitsLeft <= 1) AddClearedWayToExit(cell);  // items that must fall out of the board can then pass this cell
    }

    /// <param name="cell">The cell that was hit, if each cell of the item counts. Otherwise null.</param>
    /// <returns>False if the tap has already hit this item. It isn't counted again then.</returns>
    bool CountIfNotHitYet(CellContent item, Cell? cell = null)
    {
        if (!hits.Add((item, cell))) return false;
        HitCount++;
        return true;
    }

    /// <summary>Some pieces aren't collected themselves, but give items that are.</summary>
    static ItemType CollectedTypeOf(ItemType piece) => piece switch
    {
        ItemType.EggBasket => ItemType.Egg,
        ItemType.LadybugCreator => ItemType.Ladybug,
        ItemType.Frog or ItemType.WaterBucket => ItemType.Bubble,
        _ => piece,
    };

    void Collect(ItemType type, MatchType colour, double amount)
    {
        foreach (var target in grid.Targets.GetTargets())
        {
            bool isRightColour = target.Color == colour || target.Color == MatchType.None;
            if (target.Type == type && isRightColour && !target.IsReached) collected[target] = collected.GetValueOrDefault(target) + amount;
        }
    }

    /// <summary>
    /// Some items are collected when they fall out of the board through an exit. If such an item lies above this cell, clearing the cell
    /// brings it closer to its exit.
    /// </summary>
    void AddClearedWayToExit(Cell cell)
    {
        for (var above = CellAbove(cell); above != null; above = CellAbove(above))
        {
            var item = above.CurrentItem?.Master;
            if (item is { CanExitInFloor: true } && grid.Targets.CanAcceptAsTarget(item.ItemType, MatchType.None))
            {
                valueOfClearedWays += ValueOfClearedWay;
                return;
            }
        }
    }

    /// <summary>The cell from which items fall into this one, also through a portal.</summary>
    Cell? CellAbove(Cell cell) => cell.CellBeforePortal ?? grid.GetUpCell(cell);
}
