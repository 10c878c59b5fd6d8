namespace Wemble.Board;

/// <summary>A row or a column of the board, seen from one of its cells.</summary>
readonly record struct BoardLine(Grid Grid, int X, int Y, bool IsHorizontal)
{
    public int Centre => IsHorizontal ? X : Y;
    public int Length => IsHorizontal ? Grid.ColCount : Grid.RowCount;
    public Cell? this[int index] => IsHorizontal ? Grid.GetCellAt(index, Y) : Grid.GetCellAt(X, index);

    public IEnumerable<Cell> Cells
    {
        get
        {
            for (int i = 0; i < Length; i++) yield return this[i]!;
        }
    }

    /// <summary>Rockets along the line turn across it: when a sweep reaches them, they clear lines of their own.</summary>
    public void TurnRocketsAcross()
    {
        for (int i = 0; i < Length; i++)
            if (i != Centre && this[i] is { HasContent: true, CurrentItem: RocketTile rocket } && rocket.IsHorizontal == IsHorizontal)
                rocket.Turn(!IsHorizontal);
    }

    /// <summary>Two halves run apart and hit cell after cell.</summary>
    /// <param name="first">Seconds to the nearest cells.</param>
    /// <param name="step">Seconds from each cell to the next.</param>
    public IEnumerator<Wait> Sweep(double first, double step)
    {
        RocketHalf.Launch(this, first, step);
        int steps = Math.Max(Length - Centre, Centre + 1);
        for (int distance = 1; distance <= steps; distance++)
        {
            yield return Wait.Seconds(distance == 1 ? first : step);
            this[Centre + distance]?.Hit(HitType.SpecialItem);
            this[Centre - distance]?.Hit(HitType.SpecialItem);
        }
        yield return Wait.Seconds(RocketHalf.SecondsToLeave);
    }
}
