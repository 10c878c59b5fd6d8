using Wemble.Host;

namespace Wemble.ContentBuilder;

/// <summary>Reads which pictures stretch, and how: <c>ribbon* ends=48 rows=14..118</c>.</summary>
static class StretchList
{
    const string File = "pictures/stretch.txt";

    public static Dictionary<string, PictureStretch> Read(Workshop shop, IReadOnlyCollection<string> pictures)
    {
        var all = new Dictionary<string, PictureStretch>();
        if (!shop.Has(File)) return all;
        foreach (var line in Line.Read(File, shop.Read(File), shop))
        {
            float ends = (float)line.Number0("ends", 0, shop), above = (float)line.Number0("above", 0, shop), below = (float)line.Number0("below", 0, shop);
            var (top, bottom) = line.Range("rows", 0, shop);
            line.RefuseOthers(shop);
            if (ends <= 0 || top >= bottom) line.Wrong(shop, "say what stays as drawn and where the thing lies: ends=46 rows=2..122");
            foreach (string name in line.Words)
            {
                var fitting = pictures.Where(p => name.EndsWith('*') ? p.StartsWith(name[..^1], StringComparison.Ordinal) : p == name).ToList();
                if (fitting.Count == 0) line.Wrong(shop, $"there is no picture '{name}'{Near.Offer(name, pictures)}");
                foreach (string picture in fitting) all[picture] = new(ends, above, ends, below) { UsedTop = (float)top, UsedBottom = (float)bottom };
            }
        }
        return all;
    }
}
