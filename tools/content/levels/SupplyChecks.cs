using Wemble.Board;
using Wemble.Level;

namespace Wemble.ContentBuilder;

/// <summary>Finds targets that ask for more than the board can ever give. Nobody could win such a level.</summary>
static class SupplyChecks
{
    /// <returns>The mistakes, each with the index of its target.</returns>
    public static IEnumerable<(int Target, string Message)> Of(LevelModel level)
    {
        var runtimeLevel = LevelModelConvertor.ConvertLevelModel(level);
        var supply = new Supply(runtimeLevel);
        foreach (var (index, target) in runtimeLevel.LevelTargets.Index())
        {
            int? available = supply.CountOf((int)target.TargetType);
            if (available == null) continue;  // there is no limit
            // A level file may list the same target twice. Then both counts together must not be too high.
            long wanted = runtimeLevel.LevelTargets.Where(other => other.TargetType == target.TargetType).Sum(other => (long)other.Count);
            if (available >= wanted) continue;
            string name = NameOf((int)target.TargetType);
            yield return (index, $"the target {name} wants {wanted}, but the board gives {available}: place more or collect fewer");
        }
    }

    static string NameOf(int item)
    {
        var piece = Piece.All.Values.FirstOrDefault(piece => piece.Item == item);
        return piece?.Name ?? Target.Colours.ElementAtOrDefault(item - Target.FirstColour) ?? $"{item}";
    }

    /// <summary>
    /// Whether new pieces of this kind come onto the board again and again, because they fall in or because another piece makes them.
    /// </summary>
    /// <param name="isOnBoard">Whether the board has a piece of this name.</param>
    /// <param name="fallsIn">Whether pieces of this name fall in together with the tiles.</param>
    public static bool IsEndless(string piece, Func<string, bool> isOnBoard, Func<string, bool> fallsIn)
    {
        if (fallsIn(piece)) return true;
        return piece switch
        {
            // A frog makes bubbles again and again. A bucket does so only once, so new buckets must fall in.
            "bubble" => isOnBoard("frog") || fallsIn("bucket"),
            "balloon" => isOnBoard("pump"),
            "ladybug" => isOnBoard("hat"),  // each hit lets a ladybug fly out of the hat
            "watermelon" => isOnBoard("watermelon"),  // when one leaves the board, the next one comes in
            _ => false,
        };
    }

    /// <summary>What a level's board has at the start, and what falls onto it later.</summary>
    sealed class Supply(LevelRuntimeModel level)
    {
        readonly (string Name, RuntimeCellInfo Cell)[] piecesOnBoard =
        [
            .. from cell in level.CellDatas
               where cell.IsCellExist
               from name in NamesIn(cell).OfType<string>().Distinct()
               select (name, cell),
        ];

        /// <summary>The item numbers of everything that falls in.</summary>
        readonly HashSet<int> fallingItems = [.. EntriesThatFall(level).Where(entry => entry.percent > 0).Select(ItemOf)];

        /// <summary>The entries of all spawn lists from which the game draws what falls in.</summary>
        static IEnumerable<SpawnItemModel> EntriesThatFall(LevelRuntimeModel level)
        {
            var firstFill = level.SpawnItemTileInfos;
            var refills = level.RuntimeSpawnItem.Count > 0 ? level.RuntimeSpawnItem : firstFill;

            // Some spawners have a list of their own. All others use the refills.
            var lists = level.CellDatas
                .Where(cell => cell is { IsCellExist: true, IsSpawnPoint: true })
                .Select(cell => cell is { HasCustomSpawData: true, SpawnData.Count: > 0 } ? cell.SpawnData : refills)
                .ToList();

            // If nothing from a spawner's list can fall in at the moment, the game drops a plain tile from the first-fill list.
            bool canEachListAlwaysDropSomething = lists.TrueForAll(list => list.Exists(CanAlwaysFall));
            if (!canEachListAlwaysDropSomething) lists.Add(firstFill.FindAll(CoreTypeHelper.IsSpwnTypeSolidColor));
            return lists.SelectMany(list => list);
        }

        /// <summary>Whether the item can fall in, however many of its kind are on the board.</summary>
        static bool CanAlwaysFall(SpawnItemModel entry) => entry.percent != 0 && !entry.hasMax && !entry.targetLock;

        static int ItemOf(SpawnItemModel entry) => (int)CoreTypeHelper.CovertSpawnTypeToItemType(entry.Type);

        /// <summary>A cell can have two pieces: one in place of the tile, and a cover over it.</summary>
        static string?[] NamesIn(RuntimeCellInfo cell)
        {
            var cover = Piece.Placeable.Values.FirstOrDefault(piece => piece.Cover != 0 && piece.Cover == (int)cell.CoverType);
            return [Pieces.ForTile(cell.TileType)?.Name, cover?.Name];
        }

        bool IsOnBoard(string name) => piecesOnBoard.Any(piece => piece.Name == name);
        bool FallsIn(string name) => fallingItems.Contains(Piece.All[name].Item);

        /// <summary>Returns how many of this item the player can collect in the level. Null if there is no limit.</summary>
        /// <param name="item">The game's number for a kind of piece or for a colour of tiles.</param>
        public int? CountOf(int item)
        {
            var piece = Piece.All.Values.FirstOrDefault(piece => piece.Item == item);
            bool hasExit = level.CellDatas.Exists(cell => cell is { IsCellExist: true, IsExitPoint: true });
            if (piece is { LeavesByExits: true } && !hasExit) return 0;  // this piece is collected when it leaves the board

            if (fallingItems.Contains(item)) return null;  // new ones fall onto the board again and again
            if (piece == null) return CountTilesAtStart(item);  // the item is a colour of tiles
            if (piece.IsMadeIn(level.LevelNumber)) return null;  // a rocket, for example: players make it from a large group of tiles
            if (IsEndless(piece.Name, IsOnBoard, FallsIn)) return null;  // a bubble, for example, if there is a frog that makes it

            // All others are on the board at the start, some of them inside other pieces: a bucket contains nine bubbles, for example.
            return piecesOnBoard.Sum(source => CountFrom(source.Name, source.Cell, wanted: piece));
        }

        /// <summary>How many tiles of this colour the board can have at the start. Tiles without a colour get a random one.</summary>
        int CountTilesAtStart(int item)
        {
            var colour = CoreTypeHelper.ColourOfPlainTile((ItemType)item);
            bool canBeDrawn = level.SpawnItemTileInfos.Exists(entry => entry.percent > 0 && ItemOf(entry) == item);
            return level.CellDatas.Count(cell => cell is { IsCellExist: true, TileType: RuntimeTileType.SolidColor }
                && (cell.TileColor == colour || (canBeDrawn && cell.TileColor == Board.MatchType.None)));
        }

        /// <summary>How many of the wanted item the player gets from one piece on the board.</summary>
        static int CountFrom(string piece, RuntimeCellInfo cell, Piece wanted) => wanted.Name switch
        {
            "egg" => piece == "lights" ? cell.LayerCount : 0,  // below a string of lights is a nest, which has an egg for each layer
            "yarn" => cell.ContentColors.Count,  // the balls in a basket, which no other piece has
            "bubble" when piece == "bucket" => 9,  // a bucket puts bubbles on its own cell and the eight around it
            _ => Piece.Placeable[piece].Item == wanted.Item ? 1 : 0,
        };
    }
}
