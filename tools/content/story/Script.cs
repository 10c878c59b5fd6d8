using System.Numerics;
using System.Text.Json.Nodes;

namespace Wemble.ContentBuilder;

/// <summary>All that the story's files say, and the names they may use.</summary>
sealed class Script(BuildContext context)
{
    public const int Town = 1, Lakeside = 2;

    public BuildContext Context { get; } = context;
    public MapElements Map { get; } = context.Shared<MapElements>();
    public PictureShelf Shelf { get; } = new(context);
    public StoryTerms Terms { get; } = context.Shared<StoryTerms>();
    public IReadOnlySet<string> Sounds { get; } = NamesIn(context, context.Files("sounds", "story.txt"), "sound", "tune");

    /// <summary>Sounds that are short tunes, and how many seconds each lasts.</summary>
    public IReadOnlyDictionary<string, double> Songs { get; } = LinesIn(context, context.Files("sounds", "story.txt"), "tune")
        .DistinctBy(line => line.Word(1)).ToDictionary(line => line.Word(1), line => Sound.Score.Read(line, context).Seconds);

    /// <summary>The other sounds, by their names.</summary>
    public IReadOnlyDictionary<string, Line> Noises { get; } = LinesIn(context, context.Files("sounds", "story.txt"), "sound")
        .DistinctBy(line => line.Word(1)).ToDictionary(line => line.Word(1));
    public IReadOnlySet<string> Bursts { get; } = NamesIn(context, context.Files("bursts", "*.txt"), "burst");

    public Dictionary<string, Mark> Marks { get; } = [];
    public Dictionary<string, Person> Cast { get; } = [];
    public List<ScriptDay> Days { get; } = [];

    /// <summary>The features' scenes and previews.</summary>
    public List<ScriptTask> Scenes { get; } = [];
    public List<ScriptTask> Strolls { get; } = [];

    public IEnumerable<ScriptTask> Tasks => Days.SelectMany(day => day.Tasks);

    static HashSet<string> NamesIn(BuildContext context, string[] files, params string[] heads) =>
        [.. LinesIn(context, files, heads).Select(line => line.Word(1))];

    static IEnumerable<Line> LinesIn(BuildContext context, string[] files, params string[] heads) =>
        files.SelectMany(file => Line.Read(file, context.Read(file), context)).Where(line => heads.Contains(line.Word(0)));

    /// <summary>A mark, or where the plan has a thing; of several things their middle.</summary>
    public Mark? FindPlace(string name)
    {
        if (Marks.TryGetValue(name, out var mark)) return mark;
        if (Cast.ContainsKey(name) || Map.Named(name) is not [var first, ..] things) return null;
        return new(first.Map, things.Aggregate(Vector3.Zero, (sum, thing) => sum + thing.Place) / things.Count);
    }

    public Mark? Place(Line line, string name)
    {
        if (FindPlace(name) is { } spot) return spot;
        line.AddMistake(Context, $"there is no place '{name}'{Near.Offer(name, Marks.Keys.Concat(Map.All.Select(e => e.Name)))}");
        return null;
    }
}

/// <param name="Tile">Tile x, tile y, height.</param>
readonly record struct Mark(int Map, Vector3 Tile);

/// <param name="Line">Its head in the script.</param>
/// <param name="Areas">All that are open on this day.</param>
sealed record ScriptDay(Line Line, int Number, int Stars, int[] Areas)
{
    public List<ScriptTask> Tasks { get; } = [];
    public JsonArray Rewards { get; } = [];
}

enum TaskKind { Task, Start, Finish, Scene, Preview, Stroll }

sealed record ScriptTask(Line Line, int Id, TaskKind Kind)
{
    public string Name { get; init; } = "";
    public string Title { get; init; } = "";
    public string Icon { get; init; } = "";
    public int Stars { get; init; }
    public List<int> After { get; init; } = [];
    public bool HasHalves { get; init; }

    /// <summary>Null for what belongs to no day.</summary>
    public ScriptDay? Day { get; init; }

    /// <summary>One list of steps, or two.</summary>
    public List<List<Beat>> Halves { get; } = [];

    /// <summary>It plays beside the player, asks them nothing and is taken back at its end.</summary>
    public bool IsReverted => Kind is TaskKind.Preview or TaskKind.Stroll;
}
