using Wemble.Board;

namespace Wemble.Tests.Board;

public class RandomPlayTests
{
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    [InlineData(4)]
    [InlineData(5)]
    [InlineData(6)]
    public void WhateverIsTappedTheBoardComesToRest(int seed) => PlayAtRandom(seed, taps: 120);

    internal static void PlayAtRandom(int seed, int taps)
    {
        using var board = RandomBoard.Make(seed);
        for (int i = 0; i < taps; i++)
        {
            var cell = board.Grid.Cells[board.Run.Show.Next(board.Grid.Cells.Count)];
            cell.OnCellClicked();
            if (board.Run.Show.Next(3) > 0) board.Settle();
            else board.Run.Step();
        }
        board.Settle();
        Assert.All(board.Grid.Cells, cell => Assert.True(cell.CurrentItem == null || cell.CurrentItem.CurrentCell == cell, $"{cell} and {cell.CurrentItem} don't know each other."));
    }
}
