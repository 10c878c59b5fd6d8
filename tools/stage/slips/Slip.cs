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
    static readonly string[] filesToLeaveOut =
        ["package.json", "package-lock.json", "fonts.txt", "Pieces.json", "rates.md", "README.md", "lalezar.txt"];
    static readonly string[] extensions = [".json", ".txt", ".story", ".tune", ".svg", ".puppet"];

    [GeneratedRegex(@"(?<![\w.])-?\d+(\.\d+)?")] private static partial Regex Number();
    [GeneratedRegex(@"[A-Za-z][\w-]{2,}")] private static partial Regex Name();

    /// <summary>Makes one random mistake, as an author might, in a random file of the content.</summary>
    /// <param name="content">The folder of the content.</param>
    /// <param name="pathStarts">Only files whose paths begin with one of these texts. If it is empty, all files.</param>
    public static Slip Make(string content, Random chance, string[] pathStarts)
    {
        while (true)
        {
            string file = DrawFile(content, chance, pathStarts);
            string text = System.IO.File.ReadAllText(Path.Combine(content, file));
            string[] lines = text.Split('\n');
            int index = chance.Next(lines.Length);
            bool isComment = lines[index].TrimStart() is ['#', ' ', ..] or ['/', '/', ..];  // "#" alone is a cell of a board
            if (isComment || lines[index].Trim() == "") continue;
            var (what, changed) = SpoilLine(lines, index, chance);
            string after = string.Join('\n', changed);
            if (after != text) return new(file, index + 1, what, text, after);
        }
    }

    /// <summary>Chooses a file at random. Each folder of the content is equally frequent, however many files it has.</summary>
    static string DrawFile(string content, Random chance, string[] pathStarts)
    {
        string[] all = [.. Directory.GetFiles(content, "*", SearchOption.AllDirectories)
            .Select(file => Path.GetRelativePath(content, file).Replace('\\', '/'))
            .Where(file => !file.StartsWith('.') && extensions.Contains(Path.GetExtension(file)))
            .Where(file => !filesToLeaveOut.Contains(Path.GetFileName(file)))
            .Where(file => pathStarts.Length == 0 || pathStarts.Any(start => file.StartsWith(start, StringComparison.Ordinal)))
            .Order(StringComparer.Ordinal)];
        var folders = all.GroupBy(file => file.Contains('/') ? file.Split('/')[0] : "").ToList();
        string[] files = [.. folders[chance.Next(folders.Count)]];
        return files[chance.Next(files.Length)];
    }

    /// <summary>Makes a random mistake in one line. If that kind of mistake isn't possible in this line, the line is removed.</summary>
    static (string What, List<string> Lines) SpoilLine(string[] lines, int index, Random chance)
    {
        string line = lines[index];
        List<string> changed = [.. lines];
        switch (chance.Next(10))
        {
            // In a line without numbers, a name is changed instead.
            case 0 or 1 when Number().Matches(line) is { Count: > 0 } numbers:
                return Replace(numbers[chance.Next(numbers.Count)], OtherNumber);
            case 0 or 1 or 2 when Name().Matches(line) is { Count: > 0 } names:
                return Replace(names[chance.Next(names.Count)], OtherName);
            case 3:
                changed.Insert(index, line);
                return ("doubled", changed);
            case 4 when index + 1 < lines.Length:
                (changed[index], changed[index + 1]) = (lines[index + 1], line);
                return ("swapped with the next", changed);
            case 5:
                int letter = chance.Next(line.Length);
                bool isMissing = chance.Next(2) == 0;  // otherwise the letter is doubled
                changed[index] = isMissing ? line.Remove(letter, 1) : line.Insert(letter, line[letter..(letter + 1)]);
                return ($"typed as: {changed[index].Trim()}", changed);
            case 6:
                int from = chance.Next(lines.Length);
                changed.Insert(index, lines[from]);
                return ($"pasted before it, from line {from + 1}: {lines[from].Trim()}", changed);
            case 7:
                changed[index] = line.StartsWith("  ", StringComparison.Ordinal) ? line[2..] : "  " + line;
                return ($"indented otherwise: {line.Trim()}", changed);
            case 8 when chance.Next(4) == 0:
                return ("and all below it gone", changed[..index]);
            default:
                changed.RemoveAt(index);
                return ($"gone: {line.Trim()}", changed);
        }

        (string, List<string>) Replace(Match old, Func<string, string> change)
        {
            string now = change(old.Value);
            changed[index] = line[..old.Index] + now + line[(old.Index + old.Length)..];
            return ($"{old.Value} -> {now} in: {line.Trim()}", changed);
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
            1 => old[0] + old[2..3] + old[1..2] + old[3..],  // the second and third letter change places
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
