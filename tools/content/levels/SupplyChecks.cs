using Wemble.Level;

namespace Wemble.ContentBuilder;

/// <summary>Targets of which the board gives too few: nobody could win.</summary>
static class SupplyChecks
{
    public static IEnumerable<(int Target, string Words)> Of(LevelModel level)
    {
        var board = new Board(level);
        foreach (var (i, target) in level.levelTargetModel!.TargetItems.Index())
            if (board.Gives((int)target.Type) is { } there && there < level.levelTargetModel.TargetItems.Where(same => same.Type == target.Type).Sum(same => (long)same.Count))
                yield return (i, $"the target {NameOf((int)target.Type)} wants {target.Count}, but the board gives {there}: place more or collect fewer");
    }

    static string NameOf(int item) => Piece.Targets.Values.FirstOrDefault(piece => piece.Item == item)?.Name ?? Target.Colours.ElementAtOrDefault(item - Target.FirstColour) ?? $"{item}";

    /// <summary>Ever more of it come onto the board.</summary>
    public static bool IsBrought(string target, Func<string, bool> has, Func<string, bool> falls) => falls(target) || target switch
    {
        "bubble" => has("frog") || falls("bucket"),
        "balloon" => has("pump"),
        _ => false,
    };

    sealed class Board(LevelModel level)
    {
        readonly (Piece Piece, GridCellModel Cell)[] laid =
        [
            .. from row in level.GridRows.Take(level.GridRowCount)
               from cell in row.Cells.Take(level.GridColCount)
               where cell is { HasContent: true, HasBaseTile: false }
               from piece in Piece.All.Values
               where piece.Cover != 0 ? piece.Cover == (int)cell.CoverType : piece.Content == (int)cell.Content
               select (piece, cell),
        ];
        readonly HashSet<int> falling = [.. Lists(level).Where(entry => entry is { percent: > 0 }).Select(entry => (int)CoreTypeHelper.CovertSpawnTypeToItemType(entry.Type))];

        static IEnumerable<SpawnItemModel> Lists(LevelModel level) =>
            [.. level.SpawnModel!.SpawnItemModels, .. level.SpawnModel.RuntimeSpawnItems, .. level.GridRows.SelectMany(row => row.Cells).SelectMany(cell => cell.SpawnItemModels ?? [])];

        bool Has(string name) => laid.Any(one => one.Piece.Name == name);
        bool Falls(string name) => falling.Contains(Piece.Targets[name].Item);

        /// <returns>Null: there is no end of it.</returns>
        public int? Gives(int item)
        {
            if (falling.Contains(item)) return null;
            if (Piece.Targets.Values.FirstOrDefault(piece => piece.Item == item) is not { } wanted) return PaintedTiles(item - Target.FirstColour);
            if (wanted.LeavesByExits && !level.GridRows.Take(level.GridRowCount).Any(row => row.Cells.Exists(cell => cell.IsExitPoint))) return 0;
            bool isEndless = wanted.IsMadeIn(level.levelNumber) || IsBrought(wanted.Name, Has, Falls)
                || wanted.Name == "ladybug" && Has("hat")
                || wanted.Name == "watermelon" && Has("watermelon");  // each that leaves lets the next one in
            return isEndless ? null : laid.Sum(one => Gives(one.Piece, one.Cell, wanted));
        }

        int PaintedTiles(int colour) => level.GridRows.SelectMany(row => row.Cells)
            .Count(cell => cell is { HasContent: true, Content: ContentType.ColorTile } && (int)cell.ContentColor == Target.CellColours.ElementAtOrDefault(colour));

        static int Gives(Piece piece, GridCellModel cell, Piece wanted) => wanted.Name switch
        {
            "egg" => piece.Name == "lights" ? cell.CotentLayer : 0,
            "yarn" => cell.ContentColors.Count,
            "bubble" when piece.Name == "bucket" => 9,  // its own cell and all around it
            _ => piece.Item == wanted.Item ? 1 : 0,
        };
    }
}
