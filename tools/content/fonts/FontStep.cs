using System.Text;
using System.Text.RegularExpressions;
using Wemble.Host;

namespace Wemble.ContentBuilder;

/// <summary>
/// Copies the fonts and their licences to the built files. Each line of <c>fonts.txt</c> names the built file, such as
/// <c>fonts/lalezar-400.ttf</c>, the package that contains the font, and the file in this package.
/// </summary>
sealed partial class FontStep : IBuildStep
{
    const string ListFile = "fonts.txt";

    [GeneratedRegex(@"^(fonts/[a-z]+-[1-9]00\.ttf|licences/[a-z-]+\.txt)$")] private static partial Regex BuiltFilePattern();

    public void Build(BuildContext context)
    {
        // Some licences are in the content folder. The others come from the packages, like the fonts.
        foreach (string file in context.Files("licences", "*.txt")) context.Write(file, Encoding.UTF8.GetBytes(context.Read(file)));

        if (!context.Has(ListFile)) return;
        var packages = new NodePackages(context);  // the fonts come from npm packages
        foreach (var line in Line.Read(ListFile, context.Read(ListFile), context)) CopyFile(line, packages, context);

        foreach (string family in (string[])[Fonts.Display, Fonts.Plain, Fonts.Emoji])
        {
            if (context.WrittenTo($"fonts/{family.ToLowerInvariant()}-").Count == 0)
                context.AddMistake(ListFile, 1, $"the game writes with {family}: give it a line");
        }
    }

    static void CopyFile(Line line, NodePackages packages, BuildContext context)
    {
        string builtFile = line.Word(0), package = line.Word(1), packageFile = line.Word(2);
        if (!BuiltFilePattern().IsMatch(builtFile))
        {
            string allowed = "fonts/FAMILY-WEIGHT.ttf, like fonts/lalezar-400.ttf, or licences/FAMILY.txt";
            line.AddMistake(context, $"'{builtFile}' is no place for it: write {allowed}");
            // After a mistake, context.Write writes nothing. The method goes on to find a mistake in the package's name too.
        }
        string? checksum = packages.ChecksumOf(package);
        if (checksum == null)
        {
            string advice = $"add it in this folder with 'npm install {package}'";
            line.AddMistake(context, $"the package '{package}' is not in package-lock.json: {advice}");
            return;
        }
        context.Write(builtFile, context.GetCached("fonts", [checksum, packageFile], () => packages.Read(package, packageFile)));
    }
}
