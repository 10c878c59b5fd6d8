using Wemble.Board;
using Wemble.Level;

namespace Wemble.DevTools;

/// <summary>Converts a level from the foreign format into the game's own format. Spawners aren't converted.</summary>
/// <param name="warn">Receives a warning for each item that this game doesn't know.</param>
public sealed class LevelImporter(Action<string> warn)
{
    /// <summary>A foreign item with weight 1 gets this percentage here.</summary>
    const int PercentPerWeight = 40;

    /// <summary>Coordinates further from 0 are an error, because a mistyped one would make a huge board.</summary>
    const int MaxCoordinate = 100;

    /// <exception cref="FormatException">The level has a mistake. The message says where.</exception>
    public LevelModel Import(string json, int number)
    {
        var foreign = ExternalLevelModel.Read<ExternalLevelModel>(json, "The level");
        var elements = ExtractLevelElementsData(foreign.LevelElements ?? []);
        if (elements.Count == 0) throw new FormatException("elements: there are none.");
        List<BoardPosition> positions = [.. elements.Select(element => element.BoardPosition!)];
        int width = SizeFor(positions.Select(position => position.X));
        int height = SizeFor(positions.Select(position => position.Y));
        int minX = positions.Min(position => position.X);
        int maxY = positions.Max(position => position.Y);  // the top row: in the foreign format, y counts upwards

        // The foreign lists may contain nulls. OfType leaves them out.
        var goals = (foreign.CollectGoals ?? []).OfType<GoalConfig>();
        var spawnItems = (foreign.LevelSpawnModels ?? []).OfType<LevelSpawnModel>();
        return new()
        {
            levelNumber = number,
            MoveCount = foreign.Moves ?? 0,
            levelTargetModel = new() { TargetItems = [.. goals.Select(TargetOf)] },
            SpawnModel = new() { SpawnItemModels = [.. spawnItems.Select(SpawnOf)] },
            GridColCount = width,
            GridRowCount = height,
            GridRows = ArrangeItems(width, height, elements, minX, maxY),
        };
    }

    /// <summary>
    /// The board's width or height for these coordinates. In the foreign format, 0 is normally inside the board. If it isn't, the board
    /// gets extra empty cells.
    /// </summary>
    static int SizeFor(IEnumerable<int> coordinates) => coordinates.Max() + Math.Abs(coordinates.Min()) + 1;

    static List<LevelElementsData> ExtractLevelElementsData(List<LevelElements?> elements) =>
        [.. elements.OfType<LevelElements>().Select(ReadElement)];

    static LevelElementsData ReadElement(LevelElements element, int index)
    {
        var data = ExternalLevelModel.Read<LevelElementsData>(element.Json, $"elements[{index}].json");
        bool hasValidPosition =
            data.BoardPosition is { X: >= -MaxCoordinate and <= MaxCoordinate, Y: >= -MaxCoordinate and <= MaxCoordinate };
        if (!hasValidPosition)
        {
            throw new FormatException(
                $"elements[{index}].json: it needs a BoardPosition with x and y between {-MaxCoordinate} and {MaxCoordinate}.");
        }
        data.ID = element.ID;
        return data;
    }

    TargetItem TargetOf(GoalConfig goal, int index)
    {
        string? id = goal.type?.id;
        int colourId = ColourIdOf(goal.type, place: $"collectGoals[{index}]");
        return new()
        {
            Type = ExternalItemConvertor.Target(id, colourId) ?? WarnAndUse(ItemType.SolidColorBlue, id, "target"),
            Count = goal.goal ?? 0,
        };
    }

    SpawnItemModel SpawnOf(LevelSpawnModel spawn, int index)
    {
        string? id = spawn.Type?.id;
        int colourId = ColourIdOf(spawn.Type, place: $"defaultSpawnTypes[{index}]");
        return new()
        {
            Type = ExternalItemConvertor.Spawn(id, colourId) ?? WarnAndUse(SpawnType.Blue, id, "spawn"),
            percent = (int)((spawn.Weight ?? 0) * PercentPerWeight),
        };
    }

    /// <param name="place">Where the item stands in the level. This is used in error messages.</param>
    /// <returns>The foreign number of the item's colour. 0, which is red, if it has none.</returns>
    static int ColourIdOf(ExternalKind? kind, string place)
    {
        var data = ExternalLevelModel.Read<LevelElementsData>(kind?.data, $"{place}.type.data");
        return data.Colorable?.ColorId ?? 0;
    }

    /// <summary>Puts the elements into the rows of a board. Places without an element get an empty cell.</summary>
    List<RowGridModel> ArrangeItems(int width, int height, List<LevelElementsData> elements, int minX, int maxY)
    {
        var cells = new Dictionary<(int X, int Y), GridCellModel>();
        foreach (var element in elements)
        {
            var cell = CellOf(element, minX, maxY);
            cells[(cell.X, cell.Y)] = cell;
        }

        var rows = new List<RowGridModel>();
        for (int y = 0; y < height; y++)
        {
            var row = new List<GridCellModel>();
            for (int x = 0; x < width; x++) row.Add(cells.GetValueOrDefault((x, y)) ?? EmptyCell(x, y));
            rows.Add(new() { Cells = row });
        }
        return rows;
    }

    static GridCellModel EmptyCell(int x, int y) => new() { X = x, Y = y, HasContent = true };  // false would make a hole in the board

    GridCellModel CellOf(LevelElementsData element, int minX, int maxY)
    {
        var content = ExternalItemConvertor.Content(element.ID) ?? WarnAndUse(ContentType.ColorTile, element.ID, "cell");
        return new()
        {
            X = element.BoardPosition!.X - minX,
            Y = maxY - element.BoardPosition.Y,  // in the foreign format, y counts upwards
            HasContent = true,
            Content = content,
            ContentColor = ExternalItemConvertor.Colour(element.Colorable),
            CotentLayer = ExternalItemConvertor.GetLayer(content, element.Health),
        };
    }

    /// <summary>Warns that an item is unknown, and returns the item that replaces it.</summary>
    T WarnAndUse<T>(T replacement, string? id, string role)
    {
        warn($"Warning: '{id}' is unknown as a {role}, and becomes {replacement}.");
        return replacement;
    }
}
