namespace Wemble.ContentBuilder;

/// <summary>Packs the fonts, as <c>fonts/FAMILY-WEIGHT.ttf</c>, with the licences of fonts and icons.</summary>
sealed class FontStep : IBuildStep
{
    public void Build(Workshop shop)
    {
        if (!shop.Has("fonts.txt")) return;
        var packages = new NodePackages(shop);
        foreach (var line in Line.Read("fonts.txt", shop.Read("fonts.txt"), shop))
        {
            string package = line.Word(1), file = line.Word(2);
            shop.Write(line.Word(0), shop.Kept("fonts", [packages.Version(package), file], () => packages.Read(package, file)));
        }
    }
}
