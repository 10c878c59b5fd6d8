using Wemble.ContentBuilder;
using Line = Wemble.ContentBuilder.Line;

namespace Wemble.Stage;

/// <summary>Gives one person's animation, or their mood in the panel, another name in all of the story's sources.</summary>
sealed class StoryRenames
{
    readonly Sources sources;
    readonly HashSet<string> cast;
    readonly string who;
    readonly HashSet<string> met = [];

    /// <summary>By which the game knows them.</summary>
    public string Code { get; }

    /// <summary>The names that stood where one was looked for.</summary>
    public IReadOnlyCollection<string> Met => met;

    /// <param name="character">As the script calls them, or their code.</param>
    public StoryRenames(Sources sources, string character)
    {
        var people = new LineFile(sources.PathOf("story", "cast.txt")).Heads;
        var person = people.Find(line => line.Word(0) == character || line.Option("code") == character)
            ?? throw new FormatException($"There is no character '{character}'. There are: {string.Join(", ", people.Select(line => line.Word(0)))}.");
        (this.sources, cast, who, Code) = (sources, [.. people.Select(line => line.Word(0))], person.Word(0), person.Option("code") ?? "None");
    }

    /// <summary>The second half of a task is left as it is.</summary>
    /// <returns>How many places changed.</returns>
    public int ReplaceAnimation(string from, string to) => Rewrite(to, (file, halves) =>
    {
        foreach (var line in halves[0].Children.SelectMany(WithAllBelow).Where(line => line.Word(0) == "act" && line.Word(1) == who))
        {
            if (Is(line.Word(2), from)) file.SetWord(line, 2, to);
            if (Is(line.Option("then"), from)) file.SetPair(line, "then", to);
        }
    });

    public int ReplaceExpressions(string from, string to) => Rewrite(to, (file, halves) =>
    {
        foreach (var (line, listener) in halves.SelectMany(Speeches))
        {
            if (line.Word(0) == who && SceneWriter.HasMood(line) && Is(line.Word(1), from)) file.SetWord(line, 1, to);
            if (listener == who && Is(line.Option("hears"), from)) file.SetPair(line, "hears", to);
        }
    });

    bool Is(string? name, string from)
    {
        if (name != null) met.Add(name);
        return name == from;
    }

    /// <summary>A face belongs to whoever stands opposite, as the builder finds them: who is named, else who was there last.</summary>
    IEnumerable<(Line Line, string? Listener)> Speeches(Line half)
    {
        var lastAt = new Dictionary<bool, string?>();
        foreach (var step in half.Children)
            foreach (var (index, line) in WithAllBelow(step).Where(line => cast.Contains(line.Word(0))).Index())
            {
                bool isLeft = SceneWriter.SideOf(line) == "left";
                string? opposite = lastAt.GetValueOrDefault(!isLeft);
                string? listener = line.Option("to") ?? (opposite == line.Word(0) || opposite == line.Option("with") ? null : opposite);
                lastAt[isLeft] = line.Word(0);
                if (index == 0) lastAt[!isLeft] = listener ?? line.Option("beside");
                yield return (line, index == 0 ? listener : null);
            }
    }

    static IEnumerable<Line> WithAllBelow(Line line) => line.Children.SelectMany(WithAllBelow).Prepend(line);

    int Rewrite(string to, Action<LineFile, List<Line>> changeTask)
    {
        if (to.Length == 0 || !to.All(letter => char.IsLetterOrDigit(letter) || letter is '-' or '_')) throw new FormatException($"'{to}' is no name: write letters, digits and dashes.");
        using var alone = sources.Edit();
        var files = Array.ConvertAll(Sources.Files(sources.PathOf("story"), "*.story"), file => new LineFile(file));
        foreach (var file in files)
            foreach (var task in file.Heads.Where(head => head.Word(0) is "task" or "scene" or "stroll"))
                changeTask(file, task.Children is [var first, ..] && first.Word(0) == "half" ? task.Children : [task]);
        foreach (var file in files) file.Save();
        return files.Sum(file => file.Changes);
    }
}
