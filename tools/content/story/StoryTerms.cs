namespace Wemble.ContentBuilder;

/// <summary>The texts that are written in the story's files. The text step packs them together with all other texts.</summary>
sealed class StoryTerms
{
    /// <summary>How many texts each task has so far. The number becomes part of the next text's key.</summary>
    readonly Dictionary<int, int> countsByTask = [];

    /// <summary>The texts of the folder texts/, by their keys. Null until a line refers to one.</summary>
    Dictionary<string, Term>? sharedTerms;

    public List<(string Key, Term Term, Line Line)> All { get; } = [];

    /// <summary>
    /// The text at the end of a line. It stands there in quotation marks, first in Persian, then in English. With the option
    /// <c>term=KEY</c>, it is a text from the folder texts/.
    /// </summary>
    /// <param name="firstWord">The index of the first word that belongs to the text.</param>
    /// <returns>Null if the line has no such text. That is reported as a mistake.</returns>
    public (string Key, Term Term)? Read(Line line, int firstWord, int taskId, Script script)
    {
        string? sharedKey = line.Option("term");
        if (sharedKey != null)
        {
            sharedTerms ??= ReadSharedTerms(script.Context);
            if (!line.CheckName(script.Context, "term", sharedKey, sharedTerms.Keys)) return null;
            return (sharedKey, sharedTerms[sharedKey]);
        }
        if (line.Words.Count != firstWord + 2)  // what stands in quotation marks counts as one word
        {
            line.AddMistake(script.Context, "write the text in quotation marks, first in Persian, then in English");
            return null;
        }
        int number = countsByTask.GetValueOrDefault(taskId) + 1;
        countsByTask[taskId] = number;
        string key = $"Story/{taskId}/{number}";
        var term = new Term { Persian = line.Words[^2], English = line.Words[^1] };
        All.Add((key, term, line));
        return (key, term);
    }

    static Dictionary<string, Term> ReadSharedTerms(BuildContext context)
    {
        var terms = new Dictionary<string, Term>();
        foreach (string file in context.Files("texts", "*.json"))
        {
            foreach (var (key, term, _) in Term.ReadAll(context.Read(file))) terms[key] = term;
        }
        return terms;
    }
}
