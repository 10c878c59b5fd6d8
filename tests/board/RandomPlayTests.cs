using Wemble.Board;
using Wemble.Host;

namespace Wemble.Tests.Board;

public class RandomPlayTests
{
    const int Boards = 200, Taps = 500;

    [Fact]
    public void WhateverIsTappedTheBoardComesToRest()
    {
        for (int seed = 1; seed <= Boards; seed++) PlayAtRandom(seed);
    }

    static void PlayAtRandom(int seed)
    {
        using var board = RandomBoard.Make(seed);
        var chance = board.Run.Show;
        for (int i = 0; i < Taps; i++)
        {
            board.Grid.Cells[chance.Next(board.Grid.Cells.Count)].OnCellClicked();
            if (chance.Next(3) > 0) board.Settle();
            else for (int frames = chance.Next(1, 40); frames > 0; frames--) board.Run.Step();
        }
        board.Settle();
        Assert.Empty(Faults(board.Grid).Select(fault => $"Seed {seed}: {fault}"));
    }

    static IEnumerable<string> Faults(Grid grid)
    {
        if (grid.SpecialsAtWork.Any) yield return $"{grid.SpecialsAtWork}";
        foreach (var cell in grid.Cells)
        {
            if (!cell.CanItemFallInside || cell.IsReservedToChange) yield return $"{cell} is still held";
            if (cell.CurrentItem is { } item && item.CurrentCell != cell) yield return $"{item} does not know its {cell}";
            if (cell is { HasContent: true, CurrentItem: SolidColor or SpecialItem } && cell.CurrentItem.Object.Position != cell.Position) yield return $"{cell.CurrentItem} lies beside its cell";
        }
        foreach (var item in grid.Items.FindAllBelow<CellContent>())
            if (item.CurrentCell is { } cell && cell.CurrentItem != item) yield return $"{cell} does not know its {item}";
    }
}
