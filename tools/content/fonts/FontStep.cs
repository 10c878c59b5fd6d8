namespace Wemble.ContentBuilder;

/// <summary>Packs the fonts, as <c>fonts/FAMILY-WEIGHT.ttf</c>, with their licences.</summary>
sealed class FontStep : IBuildStep
{
    const string List = "fonts.txt";

    public void Build(Workshop shop)
    {
        foreach (string file in shop.Files("licences", "*.txt")) shop.Write(file, System.Text.Encoding.UTF8.GetBytes(shop.Read(file)));
        if (!shop.Has(List)) return;
        var packages = new NodePackages(shop);
        foreach (var line in Line.Read(List, shop.Read(List), shop))
        {
            string package = line.Word(1), file = line.Word(2);
            if (packages.Version(package) is { } version)
                shop.Write(line.Word(0), shop.Kept("fonts", [version, file], () => packages.Read(package, file)));
            else line.Wrong(shop, $"the package '{package}' is not in package-lock.json: add it in this folder with 'npm install {package}'");
        }
    }
}
