using System.Text.RegularExpressions;

namespace Wemble.Stage;

/// <summary>Reads and replaces the placeholders that a phone build's script hands to its manifest.</summary>
sealed partial class LauncherTemplateParser(string templateFilePath)
{
    readonly OrderedDictionary<string, string> manifestPlaceHolders = ExtractManifestPlaceholders(Read(templateFilePath));

    // What stands in quotes may hold the signs that part the list.
    [GeneratedRegex("""manifestPlaceholders\s*=\s*\[((?:"[^"]*"|'[^']*'|[^\]"'])*)\]""")] private static partial Regex List();
    [GeneratedRegex("""(?<=^|,)\s*([^\s,:][^,:]*?)\s*:\s*(?:"(?<value>[^"]*)"|'(?<value>[^']*)'|(?<value>[^,:"']*?))\s*(?=,|\z)""")] private static partial Regex Entry();
    [GeneratedRegex(@"defaultConfig\s*\{")] private static partial Regex SectionStart();

    /// <summary>What is changed in it is written by <see cref="RegenerateLauncher"/>.</summary>
    public OrderedDictionary<string, string> GetManifestPlaceHolders() => manifestPlaceHolders;

    static string Read(string file) => string.Join(Environment.NewLine, File.ReadAllLines(file));

    public static OrderedDictionary<string, string> ExtractManifestPlaceholders(string text)
    {
        var found = new OrderedDictionary<string, string>();
        string list = List().Match(GetDefaultConfigSection(text) ?? "").Groups[1].Value;
        if (Entry().Replace(list, "").Trim(' ', ',', '\t', '\r', '\n') is { Length: > 0 } rest) throw new FormatException($"These placeholders can't be read: {rest}");
        foreach (Match entry in Entry().Matches(list)) found[entry.Groups[1].Value] = entry.Groups["value"].Value;
        return found;
    }

    public static string? GetDefaultConfigSection(string text)
    {
        var start = SectionStart().Match(text);
        for (int at = start.Index, depth = 0; start.Success && at < text.Length; at++)
        {
            if (text[at] == '{') depth++;
            else if (text[at] == '}' && --depth == 0) return text[start.Index..(at + 1)];
        }
        return null;
    }

    /// <summary>Lists outside of that section belong to other builds, and stay.</summary>
    public string RegenerateLauncher()
    {
        string text = Read(templateFilePath);
        if (GetDefaultConfigSection(text) is not { } section) return text;
        string[] lines = manifestPlaceHolders.Count == 0 ? []
            : ["    manifestPlaceholders = [", .. manifestPlaceHolders.Select(entry => $"        {Written(entry)},"), "    ]"];
        string changed = SectionStart().Replace(List().Replace(section, ""), _ => $"defaultConfig {{\n{string.Concat(lines.Select(line => line + Environment.NewLine))}", 1);
        int start = text.IndexOf(section, StringComparison.Ordinal);
        return text.Remove(start, section.Length).Insert(start, changed);
    }

    public static string DictionaryToString(IEnumerable<KeyValuePair<string, string>> dictionary) => $"[{string.Join(", ", dictionary.Select(Written))}]";

    static string Written(KeyValuePair<string, string> entry) => $"{entry.Key}: \"{entry.Value}\"";
}
