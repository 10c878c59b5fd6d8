using Wemble.Host;

namespace Wemble.ContentBuilder;

/// <summary>
/// Reads which pictures can be stretched, such as panels and ribbons, and which of their ends keep their shape: see
/// <see cref="PictureStretch"/>. A line looks like <c>ribbon* ends=48 rows=14..118</c>. The star stands for any ending of the name.
/// </summary>
static class StretchList
{
    const string File = "pictures/stretch.txt";

    /// <returns>The names of the pictures that can be stretched, each with the ends that keep their shape.</returns>
    public static Dictionary<string, PictureStretch> Read(BuildContext context, IReadOnlyCollection<string> pictures)
    {
        var stretches = new Dictionary<string, PictureStretch>();
        if (!context.Has(File)) return stretches;
        foreach (var line in Line.Read(File, context.Read(File), context))
        {
            // How many pixels keep their shape: at the left and at the right end, at the top, and at the bottom.
            float sides = (float)line.NumberOption("ends", context, otherwise: 0);
            float top = (float)line.NumberOption("above", context, otherwise: 0);
            float bottom = (float)line.NumberOption("below", context, otherwise: 0);
            // Where the panel or ribbon itself lies in the picture, without its shadow.
            var (panelTop, panelBottom) = line.RangeOption("rows", context, otherwise: 0);
            line.RejectUnknownOptions(context);
            if (sides <= 0 || panelTop >= panelBottom)
                line.AddMistake(context, "say what stays as drawn and where the thing lies: ends=46 rows=2..122");
            var stretch = new PictureStretch(LeftWidth: sides, top, RightWidth: sides, bottom)
            {
                PanelTop = (float)panelTop, PanelBottom = (float)panelBottom,
            };
            foreach (string pattern in line.Words)
            {
                var matching = pictures.Where(picture => Matches(picture, pattern)).ToList();
                if (matching.Count == 0) line.AddMistake(context, $"there is no picture '{pattern}'{Spelling.Suggest(pattern, pictures)}");
                foreach (string picture in matching) stretches[picture] = stretch;
            }
        }
        return stretches;
    }

    static bool Matches(string picture, string pattern) =>
        pattern.EndsWith('*') ? picture.StartsWith(pattern[..^1], StringComparison.Ordinal) : picture == pattern;
}
