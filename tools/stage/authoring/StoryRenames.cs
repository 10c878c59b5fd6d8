using Wemble.ContentBuilder;
using Line = Wemble.ContentBuilder.Line;

namespace Wemble.Stage;

/// <summary>
/// Renames an animation of a character on the map, or an expression of their face in the dialogue panel, in all story sources.
/// </summary>
sealed class StoryRenames
{
    readonly Sources sources;

    /// <summary>The names of all characters, as the story sources write them.</summary>
    readonly HashSet<string> cast;

    /// <summary>The name of the character whose animation or expression is renamed.</summary>
    readonly string character;

    readonly HashSet<string> namesToSuggest = [];

    /// <summary>The character's name in <see cref="CharactersEnum"/>.</summary>
    public string CharacterCode { get; }

    /// <summary>
    /// All animations or expressions of this character that the sources contain. If the old name is misspelt, a similar one is suggested.
    /// </summary>
    public IReadOnlyCollection<string> NamesToSuggest => namesToSuggest;

    /// <param name="character">The character's name in the story sources, or in <see cref="CharactersEnum"/>.</param>
    public StoryRenames(Sources sources, string character)
    {
        var castLines = new LineFile(sources.PathOf("story", "cast.txt")).TopLevelLines;
        cast = [.. castLines.Select(line => line.Word(0))];
        var characterLine = castLines.Find(line => line.Word(0) == character || line.Option("code") == character);
        if (characterLine == null) throw new FormatException($"There is no character '{character}'. There are: {string.Join(", ", cast)}.");
        this.sources = sources;
        this.character = characterLine.Word(0);
        CharacterCode = characterLine.Option("code") ?? nameof(CharactersEnum.None);
    }

    /// <summary>
    /// Renames an animation of the character in all tasks. Known limitation: if a task has two halves, the second half keeps the old name.
    /// </summary>
    /// <returns>How many places have been changed.</returns>
    public int ReplaceAnimation(string oldName, string newName)
    {
        CheckNewName(newName);
        return ChangeTasks((file, taskHalves) =>
        {
            var lines = taskHalves[0].Children.SelectMany(WithDescendants);
            foreach (var line in lines.Where(line => line.Word(0) == "act" && line.Word(1) == character))
            {
                string animation = line.Word(2);
                string? nextAnimation = line.Option("then");
                AddNamesToSuggest(animation, nextAnimation);  // in case the old name is misspelt
                if (animation == oldName) file.SetWord(line, 2, newName);
                if (nextAnimation == oldName) file.SetPair(line, "then", newName);
            }
        });
    }

    /// <summary>
    /// Renames an expression of the character in all tasks. Some tasks have two halves, and both are changed. The character may speak with
    /// the expression, or show it while another one speaks (<c>hears=</c>).
    /// </summary>
    /// <returns>How many places have been changed.</returns>
    public int ReplaceExpressions(string oldName, string newName)
    {
        CheckNewName(newName);
        return ChangeTasks((file, taskHalves) =>
        {
            foreach (var (line, listener) in taskHalves.SelectMany(Speeches))
            {
                bool hasExpression = line.Word(0) == character && SceneWriter.HasMood(line);
                string? speakersExpression = hasExpression ? line.Word(1) : null;
                string? listenersExpression = listener == character ? line.Option("hears") : null;
                AddNamesToSuggest(speakersExpression, listenersExpression);  // in case the old name is misspelt
                if (speakersExpression == oldName) file.SetWord(line, 1, newName);
                if (listenersExpression == oldName) file.SetPair(line, "hears", newName);
            }
        });
    }

    /// <param name="changeTask">Changes one task. The list has the task's two halves, or the task itself if it has no halves.</param>
    /// <returns>How many places have been changed.</returns>
    int ChangeTasks(Action<LineFile, List<Line>> changeTask)
    {
        using var editLock = sources.LockForEditing();
        var files = Array.ConvertAll(Sources.Files(sources.PathOf("story"), "*.story"), file => new LineFile(file));
        foreach (var file in files)
        {
            foreach (var task in file.TopLevelLines.Where(line => line.Word(0) is "task" or "scene" or "stroll"))
            {
                bool hasHalves = task.Children.Count > 0 && task.Children[0].Word(0) == "half";
                changeTask(file, hasHalves ? task.Children : [task]);
            }
        }
        foreach (var file in files) file.Save();
        return files.Sum(file => file.Changes);
    }

    static void CheckNewName(string newName)
    {
        bool isValidName = newName.Length > 0 && newName.All(letter => char.IsLetterOrDigit(letter) || letter is '-' or '_');
        if (!isValidName) throw new FormatException($"'{newName}' is no name: write letters, digits and dashes.");
    }

    void AddNamesToSuggest(params string?[] names) => namesToSuggest.UnionWith(names.OfType<string>());

    /// <summary>Finds all lines of dialogue, each with the character who listens. Null: nobody listens.</summary>
    IEnumerable<(Line Line, string? Listener)> Speeches(Line storyPart)
    {
        // The person whom the dialogue panel shows on each of its two sides.
        var shownOn = new Dictionary<string, string?> { ["left"] = null, ["right"] = null };
        foreach (var step in storyPart.Children)
        {
            // The lines of a step are spoken at the same time. Only the first one has a listener.
            var speeches = WithDescendants(step).Where(line => cast.Contains(line.Word(0)));
            foreach (var (index, line) in speeches.Index())
            {
                var (speakersSide, otherSide) = SceneWriter.SideOf(line) == "left" ? ("left", "right") : ("right", "left");
                shownOn[speakersSide] = line.Word(0);
                string? listener = null;
                if (index == 0)
                {
                    string? namedListener = line.Option("to");
                    listener = namedListener ?? FindListener(line, lastOnOtherSide: shownOn[otherSide]);

                    // If nobody listens, the other side shows the person in beside=NAME, or nobody.
                    shownOn[otherSide] = listener ?? line.Option("beside");
                }
                yield return (line, listener);
            }
        }
    }

    /// <summary>
    /// Returns who listens if the line doesn't say it: the last person on the other side of the dialogue panel, unless they are on the
    /// speaker's side now.
    /// </summary>
    /// <returns>Null if nobody listens.</returns>
    static string? FindListener(Line line, string? lastOnOtherSide)
    {
        string speaker = line.Word(0);
        string? speakersCompanion = line.Option("with");
        bool isNowOnSpeakersSide = lastOnOtherSide == speaker || lastOnOtherSide == speakersCompanion;
        return isNowOnSpeakersSide ? null : lastOnOtherSide;
    }

    static IEnumerable<Line> WithDescendants(Line line) => line.Children.SelectMany(WithDescendants).Prepend(line);
}
