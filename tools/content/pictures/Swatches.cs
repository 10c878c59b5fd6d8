using System.Text.RegularExpressions;

namespace Wemble.ContentBuilder;

/// <summary>The colours of <c>colours.txt</c>: one drawing that writes <c>var(--main,#F8434F)</c> comes in all of them.</summary>
sealed partial class Swatches
{
    const string File = "colours.txt";
    readonly Dictionary<string, IReadOnlyDictionary<string, string>> all = [];

    public static Swatches Of(BuildContext context)
    {
        var swatches = context.Shared<Swatches>();
        lock (swatches.all)
            if (swatches.all.Count == 0) swatches.Read(context);
        return swatches;
    }

    public IEnumerable<string> Names => all.Keys;
    public bool Has(string name) => all.ContainsKey(name);

    void Read(BuildContext context)
    {
        if (!context.Has(File)) return;
        foreach (var line in Line.Read(File, context.Read(File), context))
        {
            foreach (var (shade, colour) in line.Options)
                if (!Colour().IsMatch(colour)) line.AddMistake(context, $"{shade}={colour} is no colour: write #RRGGBB or #RRGGBBAA");
            if (!all.TryAdd(line.Word(0), line.Options)) line.AddMistake(context, $"the swatch '{line.Word(0)}' is there twice: rename one");
        }
    }

    /// <summary>Writes the swatch's colours in place of the variables; without a swatch, the colours written beside them.</summary>
    public string Apply(string svg, string swatch)
    {
        var shades = all.GetValueOrDefault(swatch);
        return Variable().Replace(svg, m => shades?.GetValueOrDefault(m.Groups[1].Value) ?? m.Groups[2].Value);
    }

    /// <summary>With the colours written beside the variables.</summary>
    public static string Plain(string svg) => Variable().Replace(svg, "$2");

    [GeneratedRegex(@"var\(--([\w-]+),\s*([^)]*)\)")] private static partial Regex Variable();
    [GeneratedRegex("^#([0-9A-Fa-f]{6}|[0-9A-Fa-f]{8})$")] private static partial Regex Colour();
}
