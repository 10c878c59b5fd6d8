using Wemble.Level;

namespace Wemble.ContentBuilder;

/// <summary>Targets of which the board gives too few: nobody could win.</summary>
static class SupplyChecks
{
    public static IEnumerable<(int Target, string Words)> Of(LevelModel level)
    {
        var made = LevelModelConvertor.ConvertLevelModel(level);
        var board = new Laid(made);
        foreach (var (i, target) in made.LevelTargets.Index())
            if (board.Gives((int)target.TargetType) is { } there && there < made.LevelTargets.Where(same => same.TargetType == target.TargetType).Sum(same => (long)same.Count))
                yield return (i, $"the target {NameOf((int)target.TargetType)} wants {target.Count}, but the board gives {there}: place more or collect fewer");
    }

    static string NameOf(int item) => Piece.Targets.Values.FirstOrDefault(piece => piece.Item == item)?.Name ?? Target.Colours.ElementAtOrDefault(item - Target.FirstColour) ?? $"{item}";

    /// <summary>Ever more of it come onto the board.</summary>
    public static bool IsBrought(string target, Func<string, bool> has, Func<string, bool> falls) => falls(target) || target switch
    {
        "bubble" => has("frog") || falls("bucket"),
        "balloon" => has("pump"),
        _ => false,
    };

    /// <summary>What lies on a board when it opens, and what falls in.</summary>
    sealed class Laid(LevelRuntimeModel level)
    {
        readonly (string Piece, RuntimeCellInfo Cell)[] pieces =
            [.. level.CellDatas.Where(cell => cell.IsCellExist).SelectMany(cell => NamesIn(cell).OfType<string>().Distinct(), (cell, name) => (name, cell))];
        readonly HashSet<int> falling =
        [
            .. level.CellDatas.SelectMany(cell => cell.SpawnData ?? []).Concat(level.SpawnItemTileInfos).Concat(level.RuntimeSpawnItem)
                .Where(entry => entry.percent > 0).Select(entry => (int)CoreTypeHelper.CovertSpawnTypeToItemType(entry.Type)),
        ];

        static string?[] NamesIn(RuntimeCellInfo cell) =>
            [Board.Pieces.ForTile(cell.TileType)?.Name, Piece.All.Values.FirstOrDefault(piece => piece.Cover != 0 && piece.Cover == (int)cell.CoverType)?.Name];

        bool Has(string name) => pieces.Any(one => one.Piece == name);
        bool Falls(string name) => falling.Contains(Piece.Targets[name].Item);

        /// <returns>Null: there is no end of it.</returns>
        public int? Gives(int item)
        {
            if (falling.Contains(item)) return null;
            if (Piece.Targets.Values.FirstOrDefault(piece => piece.Item == item) is not { } wanted)
                return level.CellDatas.Count(cell => cell is { IsCellExist: true, TileType: Board.RuntimeTileType.SolidColor } && (int)cell.TileColor == item - Target.FirstColour);
            if (wanted.LeavesByExits && !level.CellDatas.Exists(cell => cell is { IsCellExist: true, IsExitPoint: true })) return 0;
            bool isEndless = wanted.IsMadeIn(level.LevelNumber) || IsBrought(wanted.Name, Has, Falls)
                || wanted.Name == "ladybug" && Has("hat")
                || wanted.Name == "watermelon" && Has("watermelon");  // each that leaves lets the next one in
            return isEndless ? null : pieces.Sum(one => Gives(one.Piece, one.Cell, wanted));
        }

        static int Gives(string piece, RuntimeCellInfo cell, Piece wanted) => wanted.Name switch
        {
            "egg" => piece == "lights" ? cell.LayerCount : 0,
            "yarn" => cell.ContentColors.Count,
            "bubble" when piece == "bucket" => 9,  // its own cell and all around it
            _ => Piece.All[piece].Item == wanted.Item ? 1 : 0,
        };
    }
}
