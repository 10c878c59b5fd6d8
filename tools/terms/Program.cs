namespace Wemble.ContentBuilder;

/// <summary>
/// Writes the class <c>LocalizationTerms</c>, by which the game's code names its texts. The build of the game runs this program before it
/// compiles the game. Its two arguments are the content folder and the file to write.
/// </summary>
static class TermsProgram
{
    static int Main(string[] args)
    {
        string content = args[0], target = args[1];
        var source = new TermsSource();
        bool hasMistakes = false;
        string[] files = Directory.GetFiles(Path.Combine(content, "texts"), "*.json", SearchOption.AllDirectories);
        foreach (string file in files.Order(StringComparer.Ordinal))
        {
            foreach (var (key, _, line) in Term.ReadAll(File.ReadAllText(file), ReportMistake))
            {
                string? mistake = source.Add(key);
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
        string text = source.ToString();
        bool isUpToDate = File.Exists(target) && File.ReadAllText(target) == text;
        if (isUpToDate) return 0;
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(target))!);
        File.WriteAllText(target, text);
        return 0;
    }
}
