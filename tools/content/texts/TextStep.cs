using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.RegularExpressions;

namespace Wemble.ContentBuilder;

/// <summary>Checks the texts in <c>texts/</c> and those of the story, and writes one sorted file for each language.</summary>
sealed partial class TextStep : IBuildStep
{
    static readonly JsonSerializerOptions json = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    /// <summary>Each feature keeps all its terms in one file of this folder, whatever their keys are.</summary>
    const string FeatureFolder = "texts/features/";

    /// <summary>The places that the game fills in, such as <c>{0}</c>.</summary>
    [GeneratedRegex(@"\{\d+[^}]*\}|\$(User|Cat)\b")] private static partial Regex Placeholder();
    [GeneratedRegex("[0-9]")] private static partial Regex WesternDigit();

    public void Build(BuildContext context)
    {
        var persian = new SortedDictionary<string, string>(StringComparer.Ordinal);
        var english = new SortedDictionary<string, string>(StringComparer.Ordinal);
        string[] files = context.Files("texts", "*.json");
        var source = new TermsSource();  // finds keys that can't become names in the game's code
        foreach (string file in files)
        {
            foreach (var (key, term, lineNumber) in Term.ReadAll(context.Read(file), ReportMistake))
            {
                bool mayHaveWesternDigits = MayHaveWesternDigits(key, file);
                foreach (string mistake in FindMistakes(key, term, mayHaveWesternDigits)) ReportMistake(lineNumber, mistake);
                string? fileMistake = FindFileMistake(key, file, files);
                if (fileMistake != null) ReportMistake(lineNumber, fileMistake);
                string? nameMistake = source.Add(key);
                if (nameMistake != null) ReportMistake(lineNumber, nameMistake);
                if (!persian.TryAdd(key, term.Persian)) ReportMistake(lineNumber, $"the term '{key}' is there twice: take one away");
                english[key] = term.English;
            }

            void ReportMistake(int lineNumber, string mistake) => context.AddMistake(file, lineNumber, mistake);
        }
        foreach (var (key, term, line) in context.Shared<StoryTerms>().All)
        {
            foreach (string mistake in FindMistakes(key, term, mayHaveWesternDigits: false)) line.AddMistake(context, mistake);
            persian[key] = term.Persian;
            english[key] = term.English;
        }
        context.Write("texts/fa.json", JsonSerializer.SerializeToUtf8Bytes(persian, json));
        context.Write("texts/en.json", JsonSerializer.SerializeToUtf8Bytes(english, json));
    }

    /// <summary>Whether the Persian text may contain digits like 1 and 2. Others need ۱ and ۲.</summary>
    static bool MayHaveWesternDigits(string key, string file)
    {
        if (file == "texts/fixed.json") return true;  // these texts must keep their exact wording
        return key == "Meta/Popup/PiggyBank/Info/Description";  // the game replaces amounts in it, and only finds them in these digits
    }

    static IEnumerable<string> FindMistakes(string key, Term term, bool mayHaveWesternDigits)
    {
        if (term.Persian == "") yield return $"'{key}' has no Persian text: add \"fa\"";
        if (term.English == "") yield return $"'{key}' has no English text: add \"en\"";
        if (!PlaceholdersIn(term.Persian).SequenceEqual(PlaceholdersIn(term.English)))
            yield return $"'{key}' has other places to fill in Persian than in English";
        bool isName = term.Persian == term.English;  // names are the same in both languages
        if (!mayHaveWesternDigits && !isName && WesternDigit().IsMatch(Placeholder().Replace(term.Persian, "")))
            yield return $"'{key}' has Western digits in Persian: write ۰ to ۹";
    }

    /// <summary>Checks that a text stands in the file that the first word of its key names.</summary>
    /// <returns>The mistake, or null.</returns>
    static string? FindFileMistake(string key, string file, string[] files)
    {
        if (file.StartsWith(FeatureFolder, StringComparison.Ordinal)) return null;
        string expectedFile = $"texts/{key.Split('/')[0].ToLowerInvariant()}.json";
        if (!files.Contains(expectedFile)) expectedFile = "texts/other.json";
        return file == expectedFile ? null : $"'{key}' belongs in {expectedFile}";
    }

    static IEnumerable<string> PlaceholdersIn(string text) =>
        Placeholder().Matches(text).Select(match => match.Value).Distinct().Order(StringComparer.Ordinal);
}
