using System.Text.RegularExpressions;

namespace Wemble.Stage;

/// <summary>
/// A small mistake in one file of the content, such as an author makes: a wrong number, name or letter, or a line that is missing, doubled
/// or in the wrong place.
/// </summary>
/// <param name="What">What the mistake is, in words.</param>
/// <param name="Before">The whole text of the file without the mistake.</param>
/// <param name="After">The whole text of the file with it.</param>
sealed partial record Slip(string File, int Line, string What, string Before, string After)
{
    // These files belong to a package manager, are compiled into the game, or are no content.
    static readonly string[] notEdited =
        ["package.json", "package-lock.json", "fonts.txt", "Pieces.json", "rates.md", "README.md", "lalezar.txt"];
    static readonly string[] endings = [".json", ".txt", ".story", ".tune", ".svg", ".puppet"];

    [GeneratedRegex(@"(?<![\w.])-?\d+(\.\d+)?")] private static partial Regex Number();
    [GeneratedRegex(@"[A-Za-z][\w-]{2,}")] private static partial Regex Name();

    /// <summary>Makes one random mistake, as an author might, in a random file of the content.</summary>
    /// <param name="content">The folder of the content.</param>
    /// <param name="wanted">Only files whose paths begin with one of these texts. If it is empty, all files.</param>
    public static Slip Make(string content, Random chance, string[] wanted)
    {
        while (true)
        {
            string file = DrawFile(content, chance, wanted);
            string text = System.IO.File.ReadAllText(Path.Combine(content, file));
            string[] lines = text.Split('\n');
            int line = chance.Next(lines.Length);
            bool isComment = lines[line].TrimStart() is ['#', ' ', ..] or ['/', '/', ..];
            if (isComment || lines[line].Trim() == "") continue;
            var (what, changed) = Spoil(lines, line, chance);
            string after = string.Join('\n', changed);
            if (after != text) return new(file, line + 1, what, text, after);
        }
    }

    /// <summary>Chooses a file at random. Each folder of the content is equally frequent, however many files it has.</summary>
    static string DrawFile(string content, Random chance, string[] wanted)
    {
        string[] all = [.. Directory.GetFiles(content, "*", SearchOption.AllDirectories)
            .Select(file => Path.GetRelativePath(content, file).Replace('\\', '/'))
            .Where(file => !file.StartsWith('.') && endings.Contains(Path.GetExtension(file)))
            .Where(file => !notEdited.Contains(Path.GetFileName(file)))
            .Where(file => wanted.Length == 0 || wanted.Any(start => file.StartsWith(start, StringComparison.Ordinal)))
            .Order(StringComparer.Ordinal)];
        var folders = all.GroupBy(file => file.Contains('/') ? file.Split('/')[0] : "").ToList();
        string[] files = [.. folders[chance.Next(folders.Count)]];
        return files[chance.Next(files.Length)];
    }

    /// <summary>Makes a random mistake in one line. If that kind of mistake isn't possible in this line, the line is removed.</summary>
    /// <param name="at">The index of the line.</param>
    static (string What, List<string> Lines) Spoil(string[] lines, int at, Random chance)
    {
        List<string> changed = [.. lines];
        switch (chance.Next(10))
        {
            // In a line without numbers, a name is changed instead.
            case 0 or 1 when Number().Matches(lines[at]) is { Count: > 0 } numbers:
                return Replace(numbers[chance.Next(numbers.Count)], OtherNumber);
            case 0 or 1 or 2 when Name().Matches(lines[at]) is { Count: > 0 } names:
                return Replace(names[chance.Next(names.Count)], OtherName);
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
            0 => "0",
            1 => old.StartsWith('-') ? old[1..] : "-" + old,
            2 => old + "0",
            3 => old + "00000",
            4 => "1e9",
            5 => old[..^1],
            6 => "NaN",
            _ => "1",
        };

        string OtherName(string old) => chance.Next(3) switch
        {
            0 => old[..^1],
            1 => old[0] + old[2..3] + old[1..2] + old[3..],
            _ => AnyNameOfFile(),
        };

        string AnyNameOfFile()
        {
            var names = Name().Matches(string.Join('\n', lines));
            return names[chance.Next(names.Count)].Value;
        }
    }

    public override string ToString() => $"{File}:{Line} {(What.Length > 160 ? What[..160] + "..." : What)}";
}
