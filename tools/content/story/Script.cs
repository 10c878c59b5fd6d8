using System.Numerics;
using System.Text.Json.Nodes;

namespace Wemble.ContentBuilder;

/// <summary>
/// The whole story as written in the folder story/, and the names that it may use: places, people, sounds, pictures and others.
/// </summary>
sealed class Script(BuildContext context)
{
    /// <summary>The numbers of the two maps.</summary>
    public const int Town = 1, Lakeside = 2;

    const string SoundFile = "story.txt";

    public BuildContext Context { get; } = context;
    public MapElements Maps { get; } = context.Shared<MapElements>();
    public ArtIndex Art { get; } = new(context);
    public StoryTerms Terms { get; } = context.Shared<StoryTerms>();

    /// <summary>The names of all sounds that a scene can play, including <see cref="Songs"/>.</summary>
    public IReadOnlySet<string> Sounds { get; } = NamesIn(context, context.Files("sounds", SoundFile), "sound", "tune");

    /// <summary>The songs, which <c>story.txt</c> calls tunes, with their length in seconds.</summary>
    public IReadOnlyDictionary<string, double> Songs { get; } = LinesIn(context, context.Files("sounds", SoundFile), "tune")
        .DistinctBy(line => line.Word(1)).ToDictionary(line => line.Word(1), line => Sound.Score.Read(line, context).Seconds);

    /// <summary>The sounds that aren't songs, with the line that describes each.</summary>
    public IReadOnlyDictionary<string, Line> SoundLines { get; } = LinesIn(context, context.Files("sounds", SoundFile), "sound")
        .DistinctBy(line => line.Word(1)).ToDictionary(line => line.Word(1));
    public IReadOnlySet<string> Bursts { get; } = NamesIn(context, context.Files("bursts", "*.txt"), "burst");

    /// <summary>The places that the story's files define, by their names.</summary>
    public Dictionary<string, MapPlace> Marks { get; } = [];
    public Dictionary<string, Person> Cast { get; } = [];
    public List<ScriptDay> Days { get; } = [];

    /// <summary>The scenes and previews of events and passes. They belong to no day.</summary>
    public List<ScriptTask> Scenes { get; } = [];
    public List<ScriptTask> Strolls { get; } = [];

    /// <summary>The tasks of all days.</summary>
    public IEnumerable<ScriptTask> Tasks => Days.SelectMany(day => day.Tasks);

    public Person PersonOf(ScriptTask stroll) => Cast[stroll.Name];  // a stroll has the name of its person

    static HashSet<string> NamesIn(BuildContext context, string[] files, params string[] firstWords) =>
        [.. LinesIn(context, files, firstWords).Select(line => line.Word(1))];

    static IEnumerable<Line> LinesIn(BuildContext context, string[] files, params string[] firstWords) =>
        files.SelectMany(file => Line.Read(file, context.Read(file), context)).Where(line => firstWords.Contains(line.Word(0)));

    /// <returns>
    /// The mark with this name, or the place of the thing with this name. If several things share the name, the middle between them.
    /// Null if there is neither.
    /// </returns>
    public MapPlace? FindPlace(string name)
    {
        if (Marks.TryGetValue(name, out var mark)) return mark;
        if (Cast.ContainsKey(name)) return null;  // people walk about, so their names are no places
        var things = Maps.Named(name);
        if (things.Count == 0) return null;
        var sum = things.Aggregate(Vector3.Zero, (sum, thing) => sum + thing.Place);
        return new(things[0].Map, sum / things.Count);
    }

    /// <summary>Like <see cref="FindPlace"/>, but reports a mistake in the line if there is no such place.</summary>
    public MapPlace? RequirePlace(Line line, string name)
    {
        var place = FindPlace(name);
        if (place != null) return place;
        var knownNames = Marks.Keys.Concat(Maps.Elements.Select(element => element.Name));
        line.AddMistake(Context, $"there is no place '{name}'{Spelling.Suggest(name, knownNames)}");
        return null;
    }
}

/// <summary>A place on a map.</summary>
/// <param name="Tile">Tile x, tile y, height.</param>
readonly record struct MapPlace(int Map, Vector3 Tile);

/// <param name="Line">The line that begins the day in the script.</param>
/// <param name="Stars">What all tasks of the day must cost together. <see cref="DayChecks"/> compares it with their sum.</param>
/// <param name="Areas">All areas that are open on this day, including those of earlier days.</param>
sealed record ScriptDay(Line Line, int Number, int Stars, int[] Areas)
{
    public List<ScriptTask> Tasks { get; } = [];
    public JsonArray Rewards { get; } = [];
}

enum TaskKind
{
    Task,

    /// <summary>The first task of a day. It plays by itself and costs nothing.</summary>
    Start,

    /// <summary>The last task of a day.</summary>
    Finish,

    /// <summary>A scene of an event or a pass.</summary>
    Scene,

    /// <summary>A scene that shows what the player could win.</summary>
    Preview,

    /// <summary>Something that a person does between the scenes, like a walk through the town.</summary>
    Stroll,
}

/// <summary>A task of a day, or a scene, preview or stroll: these consist of steps as well.</summary>
/// <param name="Line">The line that begins the task in the script.</param>
sealed record ScriptTask(Line Line, int Id, TaskKind Kind)
{
    /// <summary>The English title. For a stroll, the name of the person.</summary>
    public string Name { get; init; } = "";

    public string TitleKey { get; init; } = "";
    public string Icon { get; init; } = "";

    /// <summary>What the task costs.</summary>
    public int Stars { get; init; }

    /// <summary>The ids of the tasks that must be finished before this one can begin.</summary>
    public List<int> After { get; init; } = [];

    /// <summary>True if the player plays and pays the task in two halves.</summary>
    public bool HasHalves { get; init; }

    /// <summary>Null for scenes, previews and strolls.</summary>
    public ScriptDay? Day { get; init; }

    /// <summary>The steps of the task. A task in halves has two parts, all others have one.</summary>
    public List<List<StepDraft>> Parts { get; } = [];
    public IEnumerable<StepDraft> AllSteps => Parts.SelectMany(part => part);

    /// <summary>The game undoes all changes of a preview or a stroll when it ends. Neither can ask the player anything.</summary>
    public bool IsPreviewOrStroll => Kind is TaskKind.Preview or TaskKind.Stroll;
}
