using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.RegularExpressions;

namespace Wemble.ContentBuilder;

/// <summary>Checks the texts and packs them, one sorted file a language.</summary>
sealed partial class TextStep : IBuildStep
{
    static readonly JsonSerializerOptions json = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    // Handed down letter for letter; and amounts in which the game looks for its own places.
    const string FixedFile = "texts/fixed.json", TermWithAmounts = "Meta/Popup/PiggyBank/Info/Description";

    // A feature keeps its new terms together, whatever their keys.
    const string FeatureFolder = "texts/features/";

    [GeneratedRegex(@"\{\d+[^}]*\}|\$(User|Cat)\b")] private static partial Regex Places();
    [GeneratedRegex("[0-9]")] private static partial Regex WesternDigits();

    public void Build(BuildContext context)
    {
        var persian = new SortedDictionary<string, string>(StringComparer.Ordinal);
        var english = new SortedDictionary<string, string>(StringComparer.Ordinal);
        string[] files = context.Files("texts", "*.json");
        var names = new TermsSource();
        foreach (string file in files)
            foreach (var (key, term, line) in Term.ReadAll(context.Read(file), (line, fault) => context.AddMistake(file, line, fault)))
            {
                foreach (string mistake in MistakesOf(key, term, file, files)) context.AddMistake(file, line, mistake);
                if (names.Add(key) is { } unnamed) context.AddMistake(file, line, unnamed);
                if (!persian.TryAdd(key, term.Persian)) context.AddMistake(file, line, $"the term '{key}' is there twice: take one away");
                english[key] = term.English;
            }
        foreach (var (key, term, line) in context.Shared<StoryTerms>().All)
        {
            foreach (string mistake in MistakesOf(key, term, FeatureFolder, files)) line.AddMistake(context, mistake);
            (persian[key], english[key]) = (term.Persian, term.English);
        }
        context.Write("texts/fa.json", JsonSerializer.SerializeToUtf8Bytes(persian, json));
        context.Write("texts/en.json", JsonSerializer.SerializeToUtf8Bytes(english, json));
    }

    static IEnumerable<string> MistakesOf(string key, Term term, string file, string[] files)
    {
        if (term.Persian == "") yield return $"'{key}' has no Persian text: add \"fa\"";
        if (term.English == "") yield return $"'{key}' has no English text: add \"en\"";
        if (!PlacesOf(term.Persian).SequenceEqual(PlacesOf(term.English))) yield return $"'{key}' has other places to fill in Persian than in English";
        if (HasForeignDigits(key, term, file)) yield return $"'{key}' has Western digits in Persian: write ۰ to ۹";
        if (file.StartsWith(FeatureFolder, StringComparison.Ordinal)) yield break;
        string home = $"texts/{key.Split('/')[0].ToLowerInvariant()}.json";
        if (!files.Contains(home)) home = "texts/other.json";
        if (file != home) yield return $"'{key}' belongs in {home}";
    }

    /// <summary>The same in both languages, it is the name of something, not a text.</summary>
    static bool HasForeignDigits(string key, Term term, string file) =>
        file != FixedFile && key != TermWithAmounts && term.Persian != term.English && WesternDigits().IsMatch(Places().Replace(term.Persian, ""));

    static IEnumerable<string> PlacesOf(string text) => Places().Matches(text).Select(m => m.Value).Distinct().Order(StringComparer.Ordinal);
}
