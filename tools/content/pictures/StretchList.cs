using Wemble.Host;

namespace Wemble.ContentBuilder;

/// <summary>Reads which pictures stretch, and how: <c>ribbon* ends=48 rows=14..118</c>.</summary>
static class StretchList
{
    const string File = "pictures/stretch.txt";

    public static Dictionary<string, PictureStretch> Read(BuildContext context, IReadOnlyCollection<string> pictures)
    {
        var all = new Dictionary<string, PictureStretch>();
        if (!context.Has(File)) return all;
        foreach (var line in Line.Read(File, context.Read(File), context))
        {
            float ends = (float)line.NumberOption("ends", 0, context), above = (float)line.NumberOption("above", 0, context), below = (float)line.NumberOption("below", 0, context);
            var (top, bottom) = line.RangeOption("rows", 0, context);
            line.RejectUnknownOptions(context);
            if (ends <= 0 || top >= bottom) line.AddMistake(context, "say what stays as drawn and where the thing lies: ends=46 rows=2..122");
            foreach (string name in line.Words)
            {
                var fitting = pictures.Where(p => name.EndsWith('*') ? p.StartsWith(name[..^1], StringComparison.Ordinal) : p == name).ToList();
                if (fitting.Count == 0) line.AddMistake(context, $"there is no picture '{name}'{Spelling.Suggest(name, pictures)}");
                foreach (string picture in fitting) all[picture] = new(ends, above, ends, below) { UsedTop = (float)top, UsedBottom = (float)bottom };
            }
        }
        return all;
    }
}
