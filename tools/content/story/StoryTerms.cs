namespace Wemble.ContentBuilder;

/// <summary>The texts that stand in the story's files. The text step packs them with all others.</summary>
sealed class StoryTerms
{
    readonly Dictionary<int, int> counts = [];
    Dictionary<string, Term>? others;

    public List<(string Key, Term Term, Line Line)> All { get; } = [];

    /// <summary>The text of a line: its last two words, Persian and English, or what <c>term=</c> names.</summary>
    /// <param name="firstWord">Where the text begins among the line's words.</param>
    public (string Key, Term Term)? Read(Line line, int firstWord, int taskId, Script script)
    {
        if (line.Option("term") is { } key)
            return line.CheckName(script.Context, "term", key, (others ??= ReadOthers(script.Context)).Keys) ? (key, others[key]) : null;
        if (line.Words.Count != firstWord + 2)
        {
            line.AddMistake(script.Context, "write the text in quotation marks, first in Persian, then in English");
            return null;
        }
        var term = new Term { Persian = line.Words[^2], English = line.Words[^1] };
        key = $"Story/{taskId}/{counts[taskId] = counts.GetValueOrDefault(taskId) + 1}";
        All.Add((key, term, line));
        return (key, term);
    }

    static Dictionary<string, Term> ReadOthers(BuildContext context)
    {
        var terms = new Dictionary<string, Term>();
        foreach (string file in context.Files("texts", "*.json"))
            foreach (var (key, term, _) in Term.ReadAll(context.Read(file))) terms[key] = term;
        return terms;
    }
}
