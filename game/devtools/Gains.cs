using Wemble.Board;
using Wemble.Level;

namespace Wemble.DevTools;

/// <summary>Adds up what hits on cells would bring for the targets, without playing them.</summary>
sealed class Gains(Grid grid)
{
    readonly HashSet<(CellContent, int)> hit = [];
    readonly Dictionary<LevelTarget, double> units = [];
    double ways;

    public int Cells { get; private set; }

    /// <summary>No target can give more than it still wants.</summary>
    public double Sum => ways + units.Sum(u => Math.Min(u.Value, u.Key.Left) * Weight(u.Key));

    /// <summary>All that the targets still want, by the same measure.</summary>
    public double Wanted => grid.Targets.GetTargets().Sum(target => target.Left * Weight(target));

    /// <summary>What these hits leave of a target for later taps.</summary>
    public double LeftOf(LevelTarget target) => Math.Max(0, target.Left - units.GetValueOrDefault(target));

    public bool WinsTheLevel => grid.Targets.GetTargets().All(target => LeftOf(target) == 0);

    public void StartOver()
    {
        hit.Clear();
        units.Clear();
        (Cells, ways) = (0, 0);
    }

    /// <summary>Pieces cost more taps than tiles, and the last few of a kind the most.</summary>
    static double Weight(LevelTarget target) =>
        (CoreTypeHelper.IsSolidColorType(target.Type) ? 1 : 3) * (target.Left <= 3 ? 1.5 : 1);

    /// <summary>A tile goes as part of a group: it counts, and its neighbours feel it.</summary>
    public void Clear(Cell cell, MatchType colour)
    {
        if (cell.CurrentItem is not { } tile || !hit.Add((tile, 0))) return;
        Take(cell, tile);
        foreach (var next in cell.GetNeighbours())
            if (next.CurrentItem?.Master is { } beside && beside.MatchType is var own && Answers(beside, own, colour)) Wear(next, beside);
    }

    /// <summary>What one clear beside this piece would bring, and the colour it must have; null: any.</summary>
    public double BesidePiece(Cell cell, out MatchType? colour)
    {
        var item = cell.CurrentItem!.Master;
        bool Takes(MatchType c) => Answers(item, item.MatchType, c);
        var first = Enum.GetValues<MatchType>()[..6].Cast<MatchType?>().FirstOrDefault(c => Takes(c!.Value));
        colour = Takes(MatchType.Yellow) && Takes(MatchType.Red) ? null : first;
        if (first == null) return 0;
        StartOver();
        Wear(cell, item);
        return Sum;
    }

    void Take(Cell cell, CellContent tile)
    {
        Cells++;
        Count(tile.ItemType, tile.MatchType, 1);
        if (cell.HasBubble) Count(ItemType.Bubble, MatchType.None, 1);
        OpenTheWay(cell);
    }

    /// <summary>Whether a clear beside it does anything.</summary>
    static bool Answers(CellContent item, MatchType own, MatchType colour) => item switch
    {
        ICover cover => cover.SubItem?.MatchType == colour,
        YarnBasket basket => basket.Balls.Contains(colour),
        Chicks { IsOpen: true } => own == colour,
        SoftDrink => false,
        { Piece: { } piece } => piece.HasColour ? own == colour : piece is { IsSpecial: false, WantsSpecials: false, LeavesByExits: false },
        _ => !CoreTypeHelper.IsSolidColorType(item.ItemType),
    };

    /// <summary>One hit on a piece: a share of what it gives when it goes.</summary>
    void Wear(Cell cell, CellContent item)
    {
        bool countsEach = item.ItemType is ItemType.EggBasket or ItemType.LadybugCreator || item is YarnBasket;
        if (!hit.Add((item, countsEach ? cell.X * 100 + cell.Y : 0))) return;
        Cells++;
        switch (item)
        {
            case ICover cover:
                Count(ItemType.Chain, cover.SubItem?.MatchType ?? MatchType.None, 1);
                break;
            case YarnBasket basket:
                Count(ItemType.YarnItem, basket.Balls.FirstOrDefault(), 1);
                break;
            default:
                Count(Gift(item.ItemType), item.MatchType, countsEach ? 1 : 1.0 / Math.Max(1, item.HitsLeft));
                break;
        }
        if (item.HitsLeft <= 1) OpenTheWay(cell);
    }

    static ItemType Gift(ItemType piece) => piece switch
    {
        ItemType.EggBasket => ItemType.Egg,
        ItemType.LadybugCreator => ItemType.Ladybug,
        ItemType.Frog or ItemType.WaterBucket => ItemType.Bubble,
        _ => piece,
    };

    void Count(ItemType type, MatchType colour, double share)
    {
        foreach (var target in grid.Targets.GetTargets())
            if (target.Type == type && (target.Color == colour || target.Color == MatchType.None) && !target.IsReached)
                units[target] = units.GetValueOrDefault(target) + share;
    }

    /// <summary>What must leave at the bottom comes nearer by each cell that goes on its way, also beyond a portal.</summary>
    void OpenTheWay(Cell cell)
    {
        for (var at = Above(cell); at != null; at = Above(at))
            if (at.CurrentItem?.Master is { CanExitInFloor: true } above && grid.Targets.CanAcceptAsTarget(above.ItemType, MatchType.None))
            {
                ways += 1.2;
                return;
            }
    }

    Cell? Above(Cell cell) => cell.PortalExit ?? grid.GetUpCell(cell);

    /// <summary>A special goes off alone.</summary>
    public void Fire(Cell cell, CellContent special)
    {
        Count(special.ItemType, special.MatchType, 1);
        switch (special.ItemType)
        {
            case ItemType.Rocket: Line(cell, special is IRocket { IsHorizontal: true }, width: 0); break;
            case ItemType.Bomb: Block(cell, radius: 2); break;
            case ItemType.DiscoBall: Colour(special.MatchType); break;
        }
    }

    /// <summary>Touching specials go off together, at the first cell.</summary>
    public void Fire(ChainInfo chain)
    {
        var cell = chain.Cells[0];
        foreach (var part in chain.Cells) Count(part.CurrentItem!.ItemType, part.CurrentItem.MatchType, 1);
        switch (chain.ComboItemType)
        {
            case ItemType.DoubleRocket:
                Line(cell, horizontal: true, width: 0);
                Line(cell, horizontal: false, width: 0);
                break;
            case ItemType.RocketAndBomb:
                if (chain.RocketBombDirection != RocketBombDirection.Vertical) Line(cell, horizontal: true, width: 1);
                if (chain.RocketBombDirection != RocketBombDirection.Horizontal) Line(cell, horizontal: false, width: 1);
                break;
            case ItemType.DoubleBomb: Block(cell, radius: 3); break;
            case ItemType.DoubleDiscoBall: Block(cell, radius: 13); break;
            default:
                foreach (var tile in grid.Cells)
                    if (tile.CurrentItem is SolidColor solid && solid.MatchType == chain.ComboColor) Block(tile, radius: 1);
                break;
        }
    }

    void Colour(MatchType colour)
    {
        foreach (var cell in grid.Cells)
            if (cell.CurrentItem is SolidColor tile && tile.MatchType == colour) Clear(cell, colour);
    }

    void Line(Cell from, bool horizontal, int width)
    {
        foreach (var cell in grid.Cells)
            if (Math.Abs(horizontal ? cell.Y - from.Y : cell.X - from.X) <= width) Blast(cell);
    }

    void Block(Cell middle, int radius)
    {
        foreach (var cell in grid.Cells)
            if (Math.Abs(cell.X - middle.X) <= radius && Math.Abs(cell.Y - middle.Y) <= radius) Blast(cell);
    }

    void Blast(Cell cell)
    {
        if (!cell.IsExist || cell.CurrentItem?.Master is not { } item) return;
        if (CoreTypeHelper.IsSolidColorType(item.ItemType))
        {
            if (hit.Add((item, 0))) Take(cell, item);
        }
        else if (item.ItemType is not (ItemType.Watermelon or ItemType.WatermelonGiant or ItemType.SoftDrink)) Wear(cell, item);
    }
}
