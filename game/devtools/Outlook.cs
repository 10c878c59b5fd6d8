using Wemble.Board;

namespace Wemble.DevTools;

/// <summary>
/// The board as it will lie after a group is gone: what stands above falls, what will be refilled is unknown. Says what the best
/// group brings then.
/// </summary>
sealed class Outlook
{
    // Kinds from 0 to 5 are colours, from FirstPiece on they are pieces.
    const int Unknown = -1, FirstPiece = 100;

    /// <summary>What a clear beside a piece brings, and the colour that it must have; null: any.</summary>
    readonly record struct Prize(CellContent Piece, double Worth, MatchType? Colour, bool Falls);

    readonly Grid grid;
    readonly int[] now, later;
    readonly bool[] seen;
    readonly Stack<int> open = new();
    readonly List<Prize> prizes = [];
    readonly HashSet<CellContent> taken = [];
    readonly double[] wanted = new double[6];
    readonly Gains gains;
    readonly double thrift;

    int Rows => grid.RowCount;

    /// <param name="thrift">How much a special for later counts, from 0 to 1.</param>
    public Outlook(Grid grid, Gains gains, double thrift)
    {
        (this.grid, this.gains, this.thrift) = (grid, gains, thrift);
        (now, later, seen) = (new int[grid.Cells.Count], new int[grid.Cells.Count], new bool[grid.Cells.Count]);
        for (int i = 0; i < now.Length; i++) now[i] = KindOf(grid.Cells[i]);
        gains.StartOver();
        now.CopyTo(later, 0);
        Now = BestGroup();
    }

    /// <summary>What the best group brings as the board lies.</summary>
    public double Now { get; }

    int KindOf(Cell cell)
    {
        if (cell.CurrentItem is not { } item) return Unknown;
        if (item is SolidColor tile) return (int)tile.MatchType;
        prizes.Add(new(item.Master, gains.BesidePiece(cell, out var colour), colour, item.CanFall));
        return FirstPiece + prizes.Count - 1;
    }

    /// <summary>While the gains hold what this group brings.</summary>
    public double After(ChainInfo chain)
    {
        now.CopyTo(later, 0);
        foreach (var cell in chain.Cells) later[cell.X * Rows + cell.Y] = Unknown;
        for (int x = 0; x < grid.ColCount; x++) DropColumn(x * Rows);
        return BestGroup();
    }

    /// <summary>From the bottom up; a fixed piece holds what lies above it.</summary>
    void DropColumn(int top)
    {
        int free = Rows - 1;
        for (int y = Rows - 1; y >= 0; y--)
        {
            int kind = later[top + y];
            if (!grid.Cells[top + y].IsExist || kind == Unknown) continue;
            if (kind >= FirstPiece && !prizes[kind - FirstPiece].Falls) free = y - 1;
            else
            {
                while (free > y && !grid.Cells[top + free].IsExist) free--;
                later[top + y] = Unknown;
                later[top + free--] = kind;
            }
        }
    }

    double BestGroup()
    {
        for (int colour = 0; colour < wanted.Length; colour++)
            wanted[colour] = grid.Targets.TargetOf(ItemType.SolidColorYellow + colour, (MatchType)colour) is { } target ? gains.LeftOf(target) : 0;
        Array.Clear(seen);
        double best = 0;
        for (int i = 0; i < later.Length; i++)
            if (!seen[i] && later[i] is >= 0 and < FirstPiece) best = Math.Max(best, ValueFrom(i));
        return best;
    }

    double ValueFrom(int first)
    {
        int size = 0, colour = later[first];
        double beside = 0;
        taken.Clear();
        Visit(first);
        while (open.TryPop(out int i))
        {
            size++;
            if (i % Rows > 0) Visit(i - 1);
            if (i % Rows < Rows - 1) Visit(i + 1);
            if (i >= Rows) Visit(i - Rows);
            if (i + Rows < later.Length) Visit(i + Rows);
        }
        if (size < 2) return 0;

        // Tiles beyond what their target wants are any tiles, or a large group would be admired for ever and never tapped.
        double counted = Math.Min(size, wanted[colour]);
        var special = ChainInfo.SpecialForSize(grid.LevelManager.CurrentLevelData.LevelNumber, size);
        return counted + (size - counted) * PlannerMind.AnyTile + beside + PlannerMind.Keep(special) * thrift;

        void Visit(int i)
        {
            if (later[i] >= FirstPiece)
            {
                var prize = prizes[later[i] - FirstPiece];
                if (prize.Worth > 0 && (prize.Colour == null || (int)prize.Colour == colour) && taken.Add(prize.Piece)) beside += prize.Worth;
            }
            else if (!seen[i] && later[i] == colour)
            {
                seen[i] = true;
                open.Push(i);
            }
        }
    }
}
