using Wemble.Board;
using Wemble.Level;

namespace Wemble.DevTools;

/// <summary>Turns a level of the foreign format into one of ours. It knows nothing of spawners.</summary>
/// <param name="warn">Hears of each id that the table doesn't have.</param>
public sealed class LevelImporter(Action<string> warn)
{
    const int PercentOfWeight = 40, Farthest = 100;

    /// <exception cref="FormatException">Names the place.</exception>
    public LevelModel Import(string json, int number)
    {
        var foreign = ExternalLevelModel.Read<ExternalLevelModel>(json, "The level");
        var elements = ExtractLevelElementsData(foreign.LevelElements ?? []);
        if (elements.Count == 0) throw new FormatException("elements: there are none.");
        List<BoardPosition> places = [.. elements.Select(element => element.BoardPosition!)];
        int width = Span(places.Select(place => place.X)), height = Span(places.Select(place => place.Y));
        return new()
        {
            levelNumber = number,
            MoveCount = foreign.Moves ?? 0,
            levelTargetModel = new() { TargetItems = [.. (foreign.CollectGoals ?? []).OfType<GoalConfig>().Select(TargetOf)] },
            SpawnModel = new() { SpawnItemModels = [.. (foreign.LevelSpawnModels ?? []).OfType<LevelSpawnModel>().Select(SpawnOf)] },
            GridColCount = width,
            GridRowCount = height,
            GridRows = ArrangeItems(width, height, elements, places.Min(place => place.X), places.Max(place => place.Y)),
        };
    }

    /// <summary>The format lays its boards around 0; one that lies aside gets empty cells.</summary>
    static int Span(IEnumerable<int> places) => places.Max() + Math.Abs(places.Min()) + 1;

    static List<LevelElementsData> ExtractLevelElementsData(List<LevelElements?> elements) => [.. elements.OfType<LevelElements>().Select((element, index) =>
    {
        var data = ExternalLevelModel.Read<LevelElementsData>(element.Json, $"elements[{index}].json");
        if (data.BoardPosition is not { X: >= -Farthest and <= Farthest, Y: >= -Farthest and <= Farthest })
            throw new FormatException($"elements[{index}].json: it needs a BoardPosition with x and y between {-Farthest} and {Farthest}.");
        data.ID = element.ID;
        return data;
    })];

    TargetItem TargetOf(GoalConfig goal, int index) => new()
    {
        Type = ExternalItemConvertor.Target(goal.type?.id, ColourOf(goal.type, $"collectGoals[{index}]")) ?? Instead(ItemType.SolidColorBlue, goal.type?.id, "target"),
        Count = goal.goal ?? 0,
    };

    SpawnItemModel SpawnOf(LevelSpawnModel spawn, int index) => new()
    {
        Type = ExternalItemConvertor.Spawn(spawn.Type?.id, ColourOf(spawn.Type, $"defaultSpawnTypes[{index}]")) ?? Instead(SpawnType.Blue, spawn.Type?.id, "spawn"),
        percent = (int)((spawn.Weight ?? 0) * PercentOfWeight),
    };

    /// <summary>No colour counts as red.</summary>
    static int ColourOf(ExternalKind? kind, string place) => ExternalLevelModel.Read<LevelElementsData>(kind?.data, $"{place}.type.data").Colorable?.ColorId ?? 0;

    List<RowGridModel> ArrangeItems(int width, int height, List<LevelElementsData> elements, int minX, int maxY)
    {
        var cells = new Dictionary<(int X, int Y), GridCellModel>();
        foreach (var cell in elements.Select(element => CellOf(element, minX, maxY))) cells[(cell.X, cell.Y)] = cell;
        return [.. Enumerable.Range(0, height).Select(y => new RowGridModel
        {
            Cells = [.. Enumerable.Range(0, width).Select(x => cells.GetValueOrDefault((x, y)) ?? new() { X = x, Y = y, HasContent = true })],
        })];
    }

    GridCellModel CellOf(LevelElementsData element, int minX, int maxY)
    {
        var content = ExternalItemConvertor.Content(element.ID) ?? Instead(ContentType.ColorTile, element.ID, "cell");
        return new()
        {
            X = element.BoardPosition!.X - minX,
            Y = maxY - element.BoardPosition.Y,
            HasContent = true,
            Content = content,
            ContentColor = ExternalItemConvertor.Colour(element.Colorable),
            CotentLayer = ExternalItemConvertor.GetLayer(content, element.Health),
        };
    }

    T Instead<T>(T usual, string? id, string role)
    {
        warn($"Warning: '{id}' is unknown as a {role}, and becomes {usual}.");
        return usual;
    }
}
