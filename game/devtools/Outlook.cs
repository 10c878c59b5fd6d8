using Wemble.Board;

namespace Wemble.DevTools;

/// <summary>
/// The board as it will lie after a group is gone: what stands above falls, what will be refilled is unknown. Says how good the
/// best group is then.
/// </summary>
sealed class Outlook
{
    const int Unknown = -1, Fixed = -2, Moving = -3;
    readonly Grid grid;
    readonly int[] now, later;
    readonly bool[] seen;
    readonly Stack<int> open = new();
    readonly double[] worth = new double[6];

    int Rows => grid.RowCount;

    public Outlook(Grid grid)
    {
        this.grid = grid;
        (now, later, seen) = (new int[grid.Cells.Count], new int[grid.Cells.Count], new bool[grid.Cells.Count]);
        for (int i = 0; i < now.Length; i++)
            now[i] = grid.Cells[i].CurrentItem switch
            {
                SolidColor tile => (int)tile.MatchType,
                { CanFall: true } => Moving,
                _ => Fixed,
            };
        for (int colour = 0; colour < worth.Length; colour++)
            worth[colour] = grid.Targets.CanAcceptAsTarget(ItemType.SolidColorYellow + colour, (MatchType)colour) ? 1 : .12;
        now.CopyTo(later, 0);
        Now = BestGroup();
    }

    /// <summary>The best group as the board lies.</summary>
    public double Now { get; }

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
            if (!grid.Cells[top + y].IsExist) continue;
            if (kind == Fixed) free = y - 1;
            else if (kind != Unknown)
            {
                while (free > y && !grid.Cells[top + free].IsExist) free--;
                later[top + y] = Unknown;
                later[top + free--] = kind;
            }
        }
    }

    double BestGroup()
    {
        Array.Clear(seen);
        double best = 0;
        for (int i = 0; i < later.Length; i++)
            if (!seen[i] && later[i] >= 0) best = Math.Max(best, Value(later[i], SizeFrom(i)));
        return best;
    }

    double Value(int colour, int size) =>
        size < 2 ? 0 : size * worth[colour] + PlannerMind.Keep(ChainInfo.SpecialOf(grid.LevelManager.CurrentLevelData.LevelNumber, size));

    int SizeFrom(int first)
    {
        int size = 0, colour = later[first];
        Visit(first);
        while (open.TryPop(out int i))
        {
            size++;
            if (i % Rows > 0) Visit(i - 1);
            if (i % Rows < Rows - 1) Visit(i + 1);
            if (i >= Rows) Visit(i - Rows);
            if (i + Rows < later.Length) Visit(i + Rows);
        }
        return size;

        void Visit(int i)
        {
            if (seen[i] || later[i] != colour) return;
            seen[i] = true;
            open.Push(i);
        }
    }
}
