/*
 * Fixes how the grid numbers and links its cells. Rows are written from top to bottom, y grows
 * downwards, and cells are listed by column, so a cell's index is x times the height plus y.
 */
namespace Wemble.Tests.Board;

public class BoardFormTests
{
    [Fact]
    public void CellsAreListedColumnByColumnAndKnowTheirNeighbours()
    {
        // The blank at (1, 1) is still listed as a cell, but isn't a neighbour of (0, 1).
        using var board = new TestBoard("rr", "g ", "rr");
        Assert.Equal([(0, 0), (0, 1), (0, 2), (1, 0), (1, 1), (1, 2)], board.Grid.Cells.Select(cell => (cell.X, cell.Y)));
        Assert.Equal([board[0, 0], board[0, 2]], board[0, 1].GetNeighbours());
        Assert.Equal([board[0, 0], board[0, 2], board[1, 0], board[1, 2]], board[0, 1].GetNeighbours(withDiagonals: true));
        Assert.Null(board.Grid.GetCellAt(2, 0));
        Assert.Null(board.Grid.GetCellAt(0, -1));
    }

    [Fact]
    public void ExitFindsTheSpawnerAboveItAlsoThroughPortals()
    {
        using var board = new TestBoard(["rg", "rg", "rr", "rr"], level =>
        {
            level.CellDatas[0].IsSpawnPoint = true;  // top of the left column
            var portal = level.CellDatas[1];         // below it, a portal into the right column
            portal.IsPortalExitPoint = true;
            portal.PortalEnterX = 1;
            portal.PortalEnterY = 2;
            level.CellDatas[3].IsExitPoint = true;   // the lowest cells of both columns
            level.CellDatas[7].IsExitPoint = true;
        });
        // The search climbs from (1, 3) to (1, 2), which the portal joins to (0, 1), and from
        // there to the spawner at (0, 0).
        Assert.Equal(board[0, 0], board[1, 3].FloorSpawnerCell);
        Assert.Equal(board[0, 0], board[0, 3].FloorSpawnerCell);
        Assert.Null(board[0, 3].FirstExistingBottomCell);
    }
}
