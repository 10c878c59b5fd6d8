using System.Text.RegularExpressions;
using Wemble.Host;

namespace Wemble.ContentBuilder;

/// <summary>Packs the fonts, as <c>fonts/FAMILY-WEIGHT.ttf</c>, with their licences.</summary>
sealed partial class FontStep : IBuildStep
{
    const string List = "fonts.txt";

    [GeneratedRegex(@"^(fonts/[a-z]+-[1-9]00\.ttf|licences/[a-z-]+\.txt)$")] private static partial Regex Target();

    public void Build(BuildContext context)
    {
        foreach (string file in context.Files("licences", "*.txt")) context.Write(file, System.Text.Encoding.UTF8.GetBytes(context.Read(file)));
        if (!context.Has(List)) return;
        var packages = new NodePackages(context);
        foreach (var line in Line.Read(List, context.Read(List), context))
        {
            string package = line.Word(1), file = line.Word(2);
            if (!Target().IsMatch(line.Word(0))) line.AddMistake(context, $"'{line.Word(0)}' is no place for it: write fonts/FAMILY-WEIGHT.ttf, like fonts/lalezar-400.ttf, or licences/FAMILY.txt");
            if (packages.Version(package) is { } version)
                context.Write(line.Word(0), context.GetCached("fonts", [version, file], () => packages.Read(package, file)));
            else line.AddMistake(context, $"the package '{package}' is not in package-lock.json: add it in this folder with 'npm install {package}'");
        }
        foreach (string family in (string[])[Fonts.Display, Fonts.Plain, Fonts.Emoji])
            if (context.WrittenTo($"fonts/{family.ToLowerInvariant()}-").Count == 0) context.AddMistake(List, 1, $"the game writes with {family}: give it a line");
    }
}
