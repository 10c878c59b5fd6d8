namespace Wemble.ContentBuilder;

/// <summary>
/// Writes the class <c>LocalizationTerms</c>, by which the game's code names its texts. The build of the game runs this program before it
/// compiles the game.
/// </summary>
static class TermsProgram
{
    /// <summary>Collects the keys of all texts, and writes a C# file that has a name for each of them.</summary>
    /// <param name="args">The content folder, and the file to write.</param>
    static int Main(string[] args)
    {
        string content = args[0], target = args[1];
        var code = new TermsSource();
        bool hasMistakes = false;
        string[] files = Directory.GetFiles(Path.Combine(content, "texts"), "*.json", SearchOption.AllDirectories);
        foreach (string file in files.Order(StringComparer.Ordinal))
        {
            foreach (var (key, _, line) in Term.ReadAll(File.ReadAllText(file), ReportMistake))
            {
                string? mistake = code.Add(key);
                if (mistake != null) ReportMistake(line, mistake);
            }

            void ReportMistake(int line, string mistake)
            {
                Console.Error.WriteLine($"{file}:{line}: error: {mistake}");
                hasMistakes = true;
            }
        }
        if (hasMistakes) return 1;

        // An unchanged file keeps its date, so that the game isn't compiled again.
        string newText = code.ToString();
        bool isUpToDate = File.Exists(target) && File.ReadAllText(target) == newText;
        if (isUpToDate) return 0;
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(target))!);
        File.WriteAllText(target, newText);
        return 0;
    }
}
