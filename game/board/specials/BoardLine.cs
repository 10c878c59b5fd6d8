namespace Wemble.Board;

/// <summary>The row or column that goes through the cell (X, Y). Rockets start there and clear the line up to both ends.</summary>
readonly record struct BoardLine(Grid Grid, int X, int Y, bool IsHorizontal)
{
    /// <summary>The index of the cell (X, Y) on this line.</summary>
    public int StartIndex => IsHorizontal ? X : Y;
    public int Length => IsHorizontal ? Grid.ColCount : Grid.RowCount;

    /// <summary>Null if the index is outside the board.</summary>
    public Cell? this[int index] => IsHorizontal ? Grid.GetCellAt(index, Y) : Grid.GetCellAt(X, index);

    public IEnumerable<Cell> Cells
    {
        get
        {
            for (int i = 0; i < Length; i++) yield return this[i]!;
        }
    }

    /// <summary>
    /// Makes all other rockets on this line point across it. When the line is cleared they fire, and then each clears another line.
    /// </summary>
    public void TurnOtherRocketsAcross()
    {
        for (int i = 0; i < Length; i++)
        {
            if (i == StartIndex) continue;
            if (this[i] is { HasContent: true, CurrentItem: RocketTile rocket }) rocket.Turn(isHorizontal: !IsHorizontal);
        }
    }

    /// <summary>Lets two rockets fly from the cell (X, Y) to both ends of the line, and hits the other cells when they pass.</summary>
    /// <param name="firstCellSeconds">How long they need to the first cell on each side.</param>
    /// <param name="cellSeconds">How long they need for each further cell.</param>
    public IEnumerator<Wait> Sweep(double firstCellSeconds, double cellSeconds)
    {
        FlyingRocket.LaunchBoth(this, firstCellSeconds, cellSeconds);
        int steps = Math.Max(Length - StartIndex, StartIndex + 1);  // until both rockets have passed the last cell
        for (int distance = 1; distance <= steps; distance++)
        {
            yield return Wait.Seconds(distance == 1 ? firstCellSeconds : cellSeconds);
            this[StartIndex + distance]?.Hit(HitType.SpecialItem);
            this[StartIndex - distance]?.Hit(HitType.SpecialItem);
        }
        yield return Wait.Seconds(FlyingRocket.SecondsToLeave);  // until both rockets are out of sight
    }
}
