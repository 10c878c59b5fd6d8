using Wemble.Board;
using Wemble.Level;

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
        var chance = board.Run.VisualRandom;
        for (int i = 0; i < Taps; i++)
        {
            if (chance.Next(40) == 0 && board.Grid.AcceptsTaps) board.Grid.SelectTool(AnyTool(board.Grid, chance));
            board.Grid.Cells[chance.Next(board.Grid.Cells.Count)].OnCellClicked();
            if (chance.Next(3) > 0) board.Settle();
            else for (int frames = chance.Next(1, 40); frames > 0; frames--) board.Run.Step();
        }
        board.Settle();
        Assert.Empty(Faults(board.Grid).Select(fault => $"Seed {seed}: {fault}"));
    }

    static ITool AnyTool(Grid grid, Random chance) =>
        chance.Next(3) switch { 0 => new Trowel(grid), 1 => new WaterPipe(grid), _ => new Rake(grid) };

    static IEnumerable<string> Faults(Grid grid)
    {
        if (grid.SpecialsAtWork.Any) yield return $"{grid.SpecialsAtWork}";
        foreach (var cell in grid.Cells)
        {
            if (!cell.CanItemFallInside || cell.IsReservedToChange) yield return $"{cell} is still held";
            if (cell.CurrentItem is { } item && item.CurrentCell != cell) yield return $"{item} does not know its {cell}";
            if (!cell.HasContent) continue;
            var whole = cell.CurrentItem!.Master;
            if (whole.IsGone || whole.IsLeaving || !whole.Content.Active)
                yield return $"{cell} is blocked by the invisible {whole}";
            else if (whole.Object.Position != whole.CurrentCell?.Position) yield return $"{whole} is not drawn in its cell";
        }
        CellContent[] items = [.. grid.Cells.Where(cell => cell.HasContent)
            .SelectMany(cell => new[] { cell.CurrentItem, (cell.CurrentItem as ICover)?.SubItem }).OfType<CellContent>()];
        foreach (var type in Enum.GetValues<SpawnType>().Select(CoreTypeHelper.CovertSpawnTypeToItemType).Distinct())
        {
            int counted = grid.LevelBuilder.ItemInBoard(type);
            int onBoard = items.Count(item => item.ItemType == type);
            if (counted != onBoard) yield return $"The level builder counts {counted} of {type}, but there are {onBoard}";
        }
        foreach (var item in grid.BoardRoot.FindAllBelow<CellContent>())
            if (item.CurrentCell is { } cell && cell.CurrentItem != item) yield return $"{cell} does not know its {item}";
    }
}
