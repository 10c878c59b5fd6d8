using System.Text.RegularExpressions;
using Wemble.Host;

namespace Wemble.ContentBuilder;

/// <summary>Packs the fonts, as <c>fonts/FAMILY-WEIGHT.ttf</c>, with their licences.</summary>
sealed partial class FontStep : IBuildStep
{
    const string List = "fonts.txt";

    [GeneratedRegex(@"^(fonts/[a-z]+-[1-9]00\.ttf|licences/[a-z-]+\.txt)$")] private static partial Regex Target();

    public void Build(Workshop shop)
    {
        foreach (string file in shop.Files("licences", "*.txt")) shop.Write(file, System.Text.Encoding.UTF8.GetBytes(shop.Read(file)));
        if (!shop.Has(List)) return;
        var packages = new NodePackages(shop);
        foreach (var line in Line.Read(List, shop.Read(List), shop))
        {
            string package = line.Word(1), file = line.Word(2);
            if (!Target().IsMatch(line.Word(0))) line.Wrong(shop, $"'{line.Word(0)}' is no place for it: write fonts/FAMILY-WEIGHT.ttf, like fonts/lalezar-400.ttf, or licences/FAMILY.txt");
            if (packages.Version(package) is { } version)
                shop.Write(line.Word(0), shop.Kept("fonts", [version, file], () => packages.Read(package, file)));
            else line.Wrong(shop, $"the package '{package}' is not in package-lock.json: add it in this folder with 'npm install {package}'");
        }
        foreach (string family in (string[])[Fonts.Display, Fonts.Plain, Fonts.Emoji])
            if (shop.WrittenTo($"fonts/{family.ToLowerInvariant()}-").Count == 0) shop.Mistake(List, 1, $"the game writes with {family}: give it a line");
    }
}
