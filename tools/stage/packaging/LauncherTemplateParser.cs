using System.Text.RegularExpressions;

namespace Wemble.Stage;

/// <summary>
/// Reads and replaces the list <c>manifestPlaceholders</c> in the Gradle script of an Android build. The build fills these values into the
/// manifest.
/// </summary>
sealed partial class LauncherTemplateParser(string templateFilePath)
{
    readonly OrderedDictionary<string, string> manifestPlaceHolders = ExtractManifestPlaceholders(Read(templateFilePath));

    // Values in quotes may contain commas, colons and brackets, which otherwise separate the entries or end the list.
    [GeneratedRegex("""manifestPlaceholders\s*=\s*\[((?:"[^"]*"|'[^']*'|[^\]"'])*)\]""")] private static partial Regex PlaceholderList();
    [GeneratedRegex("""(?<=^|,)\s*([^\s,:][^,:]*?)\s*:\s*(?:"(?<value>[^"]*)"|'(?<value>[^']*)'|(?<value>[^,:"']*?))\s*(?=,|\z)""")]
    private static partial Regex Placeholder();
    [GeneratedRegex(@"defaultConfig\s*\{")] private static partial Regex SectionStart();

    /// <summary>The placeholders of the script. You may change them before you call <see cref="RegenerateLauncher"/>.</summary>
    public OrderedDictionary<string, string> GetManifestPlaceHolders() => manifestPlaceHolders;

    static string Read(string file) => string.Join(Environment.NewLine, File.ReadAllLines(file));

    /// <param name="text">The text of a Gradle script.</param>
    public static OrderedDictionary<string, string> ExtractManifestPlaceholders(string text)
    {
        var found = new OrderedDictionary<string, string>();
        string section = GetDefaultConfigSection(text) ?? "";
        string list = PlaceholderList().Match(section).Groups[1].Value;
        string unreadable = Placeholder().Replace(list, "").Trim(' ', ',', '\t', '\r', '\n');
        if (unreadable != "") throw new FormatException($"These placeholders can't be read: {unreadable}");
        foreach (Match entry in Placeholder().Matches(list)) found[entry.Groups[1].Value] = entry.Groups["value"].Value;
        return found;
    }

    /// <returns>The section from "defaultConfig" to its closing brace, or null if there is none.</returns>
    public static string? GetDefaultConfigSection(string text)
    {
        var start = SectionStart().Match(text);
        if (!start.Success) return null;
        int openBraces = 0;
        for (int i = start.Index; i < text.Length; i++)
        {
            if (text[i] == '{') openBraces++;
            if (text[i] == '}') openBraces--;
            if (text[i] == '}' && openBraces == 0) return text[start.Index..(i + 1)];
        }
        return null;
    }

    /// <summary>
    /// Returns the text of the Gradle script, with <see cref="manifestPlaceHolders"/> as the new list in its section <c>defaultConfig</c>.
    /// </summary>
    public string RegenerateLauncher()
    {
        string text = Read(templateFilePath);
        if (GetDefaultConfigSection(text) is not { } section) return text;
        string[] lines = manifestPlaceHolders.Count == 0 ? []
            : ["    manifestPlaceholders = [", .. manifestPlaceHolders.Select(entry => $"        {Format(entry)},"), "    ]"];
        string newList = string.Concat(lines.Select(line => line + Environment.NewLine));

        // Removes the old list from the section, and puts the new one at the section's beginning.
        string sectionWithoutList = PlaceholderList().Replace(section, "");
        string changed = SectionStart().Replace(sectionWithoutList, _ => $"defaultConfig {{\n{newList}", 1);

        int start = text.IndexOf(section, StringComparison.Ordinal);
        return text.Remove(start, section.Length).Insert(start, changed);
    }

    public static string DictionaryToString(IEnumerable<KeyValuePair<string, string>> dictionary) =>
        $"[{string.Join(", ", dictionary.Select(Format))}]";

    static string Format(KeyValuePair<string, string> entry) => $"{entry.Key}: \"{entry.Value}\"";
}
