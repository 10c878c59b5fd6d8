using System.Text.RegularExpressions;

namespace Wemble.Stage;

/// <summary>One small mistake in one file of the content, as a hand makes it: a number, a name, a letter, a line gone, doubled or out of place.</summary>
sealed partial record Slip(string File, int Line, string What, string Before, string After)
{
    // What a package manager writes or is sent for by, what is compiled into the game, and what is no content.
    static readonly string[] notEdited = ["package.json", "package-lock.json", "fonts.txt", "Pieces.json", "rates.md", "README.md", "lalezar.txt"];
    static readonly string[] endings = [".json", ".txt", ".story", ".tune", ".svg", ".puppet"];

    [GeneratedRegex(@"(?<![\w.])-?\d+(\.\d+)?")] private static partial Regex Number();
    [GeneratedRegex(@"[A-Za-z][\w-]{2,}")] private static partial Regex Name();

    /// <param name="wanted">The beginnings of the files' paths; none: all kinds of content, each as often.</param>
    public static Slip Make(string content, Random chance, string[] wanted)
    {
        while (true)
        {
            string file = Pick(content, chance, wanted), text = System.IO.File.ReadAllText(Path.Combine(content, file));
            string[] lines = text.Split('\n');
            int line = chance.Next(lines.Length);
            if (lines[line].Trim() is "" || lines[line].TrimStart() is ['#', ' ', ..] or ['/', '/', ..]) continue;
            var (what, changed) = Spoil(lines, line, chance);
            string after = string.Join('\n', changed);
            if (after != text) return new(file, line + 1, what, text, after);
        }
    }

    static string Pick(string content, Random chance, string[] wanted)
    {
        string[] all = [.. Directory.GetFiles(content, "*", SearchOption.AllDirectories)
            .Select(file => Path.GetRelativePath(content, file).Replace('\\', '/'))
            .Where(file => !file.StartsWith('.') && endings.Contains(Path.GetExtension(file)) && !notEdited.Contains(Path.GetFileName(file)))
            .Where(file => wanted.Length == 0 || wanted.Any(start => file.StartsWith(start, StringComparison.Ordinal))).Order(StringComparer.Ordinal)];
        var kinds = all.GroupBy(file => file.Contains('/') ? file.Split('/')[0] : "").ToList();
        string[] files = [.. kinds[chance.Next(kinds.Count)]];
        return files[chance.Next(files.Length)];
    }

    static (string What, List<string> Lines) Spoil(string[] lines, int at, Random chance)
    {
        List<string> changed = [.. lines];
        switch (chance.Next(10))
        {
            case 0 or 1 when Number().Matches(lines[at]) is { Count: > 0 } numbers: return Replace(numbers[chance.Next(numbers.Count)], OtherNumber);
            case 2 or 1 or 0 when Name().Matches(lines[at]) is { Count: > 0 } names: return Replace(names[chance.Next(names.Count)], OtherName);
            case 3:
                changed.Insert(at, lines[at]);
                return ("doubled", changed);
            case 4 when at + 1 < lines.Length:
                (changed[at], changed[at + 1]) = (lines[at + 1], lines[at]);
                return ("swapped with the next", changed);
            case 5:
                int letter = chance.Next(lines[at].Length);
                changed[at] = chance.Next(2) == 0 ? lines[at].Remove(letter, 1) : lines[at].Insert(letter, lines[at][letter..(letter + 1)]);
                return ($"typed as: {changed[at].Trim()}", changed);
            case 6:
                int from = chance.Next(lines.Length);
                changed.Insert(at, lines[from]);
                return ($"pasted before it, from line {from + 1}: {lines[from].Trim()}", changed);
            case 7:
                changed[at] = lines[at].StartsWith("  ", StringComparison.Ordinal) ? lines[at][2..] : "  " + lines[at];
                return ($"indented otherwise: {lines[at].Trim()}", changed);
            case 8 when chance.Next(4) == 0:
                return ("and all below it gone", changed[..at]);
            default:
                changed.RemoveAt(at);
                return ($"gone: {lines[at].Trim()}", changed);
        }

        (string, List<string>) Replace(Match old, Func<string, string> other)
        {
            string now = other(old.Value);
            changed[at] = lines[at][..old.Index] + now + lines[at][(old.Index + old.Length)..];
            return ($"{old.Value} -> {now} in: {lines[at].Trim()}", changed);
        }

        string OtherNumber(string old) => chance.Next(8) switch
        {
            0 => "0", 1 => old.StartsWith('-') ? old[1..] : "-" + old, 2 => old + "0", 3 => old + "00000", 4 => "1e9", 5 => old[..^1], 6 => "NaN", _ => "1",
        };

        string OtherName(string old) => chance.Next(3) switch
        {
            0 => old[..^1],
            1 => old[0] + old[2..3] + old[1..2] + old[3..],
            _ => Name().Matches(string.Join('\n', lines)) is var all ? all[chance.Next(all.Count)].Value : old,
        };
    }

    public override string ToString() => $"{File}:{Line} {(What.Length > 160 ? What[..160] + "..." : What)}";
}
