using System.Text.RegularExpressions;

namespace Wemble.ContentBuilder;

/// <summary>
/// The swatches of <c>colours.txt</c>. A swatch is a set of colours with names such as <c>main</c> and <c>light</c>. A drawing that uses
/// <c>var(--main,#F8434F)</c> can be rendered in the colours of every swatch.
/// </summary>
sealed partial class Swatches
{
    const string File = "colours.txt";
    readonly Dictionary<string, IReadOnlyDictionary<string, string>> coloursBySwatch = [];

    /// <summary>Returns the swatches of this build. The file is read only once.</summary>
    public static Swatches Of(BuildContext context)
    {
        var shared = context.Shared<Swatches>();
        lock (shared.coloursBySwatch)
        {
            if (shared.coloursBySwatch.Count == 0) shared.Read(context);
        }
        return shared;
    }

    public IEnumerable<string> Names => coloursBySwatch.Keys;
    public bool Has(string name) => coloursBySwatch.ContainsKey(name);

    /// <summary>Reads colours.txt. Each line is a swatch: its name, and its colours.</summary>
    void Read(BuildContext context)
    {
        if (!context.Has(File)) return;
        foreach (var line in Line.Read(File, context.Read(File), context))
        {
            foreach (var (name, colour) in line.Options)
            {
                if (!ColourPattern().IsMatch(colour)) line.AddMistake(context, $"{name}={colour} is no colour: write #RRGGBB or #RRGGBBAA");
            }
            string swatch = line.Word(0);
            bool isNew = coloursBySwatch.TryAdd(swatch, line.Options);
            if (!isNew) line.AddMistake(context, $"the swatch '{swatch}' is there twice: rename one");
        }
    }

    /// <summary>
    /// Replaces the colour variables of a drawing with the colours of the swatch. A variable that the swatch doesn't have gets the default
    /// colour that is written beside it.
    /// </summary>
    /// <param name="swatch">Empty to use only the default colours.</param>
    public string Apply(string svg, string swatch)
    {
        var colours = coloursBySwatch.GetValueOrDefault(swatch);
        return Variable().Replace(svg, variable => colours?.GetValueOrDefault(variable.Groups[1].Value) ?? variable.Groups[2].Value);
    }

    /// <returns>The colour that has this name in the swatch. Null if there is none.</returns>
    public string? FindColour(string swatch, string name) => coloursBySwatch.GetValueOrDefault(swatch)?.GetValueOrDefault(name);

    /// <summary>Replaces the colour variables of a drawing with their default colours.</summary>
    public static string ApplyDefaults(string svg) => Variable().Replace(svg, "$2");

    [GeneratedRegex(@"var\(--([\w-]+),\s*([^)]*)\)")] private static partial Regex Variable();
    [GeneratedRegex("^#([0-9A-Fa-f]{6}|[0-9A-Fa-f]{8})$")] private static partial Regex ColourPattern();
}
