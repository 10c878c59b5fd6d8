namespace Wemble.ContentBuilder;

/// <summary>Writes the class of all terms: <c>CONTENT TARGET</c>. The build of the game calls it when a text changed.</summary>
static class TermsProgram
{
    static int Main(string[] args)
    {
        var (content, target) = (args[0], args[1]);
        var source = new TermsSource();
        bool isWhole = true;
        foreach (string file in Directory.GetFiles(Path.Combine(content, "texts"), "*.json", SearchOption.AllDirectories).Order(StringComparer.Ordinal))
        {
            foreach (var (key, _, line) in Term.ReadAll(File.ReadAllText(file), Wrong))
                if (source.Add(key) is { } fault) Wrong(line, fault);

            void Wrong(int line, string fault)
            {
                Console.Error.WriteLine($"{file}:{line}: error: {fault}");
                isWhole = false;
            }
        }
        if (isWhole && !(File.Exists(target) && File.ReadAllText(target) == source.ToString()))
        {
            Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(target))!);
            File.WriteAllText(target, source.ToString());
        }
        return isWhole ? 0 : 1;
    }
}
