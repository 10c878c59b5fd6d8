using System.Globalization;
using SkiaSharp;

namespace Wemble.Host;

/// <summary>The fonts that ship with the game.</summary>
public sealed class Fonts(Run run) : IDisposable
{
    readonly Dictionary<string, SortedDictionary<int, SKTypeface>> families = Read(run.Get<Assets>());

    static Dictionary<string, SortedDictionary<int, SKTypeface>> Read(Assets assets)
    {
        var families = new Dictionary<string, SortedDictionary<int, SKTypeface>>(StringComparer.OrdinalIgnoreCase);
        foreach (string file in Directory.GetFiles(Path.Combine(assets.Folder, "fonts"), "*.ttf").Order(StringComparer.Ordinal))
        {
            string[] name = Path.GetFileNameWithoutExtension(file).Split('-');
            if (!families.TryGetValue(name[0], out var weights)) families[name[0]] = weights = [];
            weights[int.Parse(name[1], CultureInfo.InvariantCulture)] = SKTypeface.FromFile(file);
        }
        return families;
    }

    /// <summary>The family in the weight next to the one asked for. Families: Lalezar, Vazirmatn.</summary>
    internal SKTypeface Of(string family, int weight = 400)
    {
        if (!families.TryGetValue(family, out var weights))
            throw new KeyNotFoundException($"There is no font family '{family}': there are {string.Join(", ", families.Keys)}. More are added in content/fonts.txt.");
        return weights.MinBy(w => Math.Abs(w.Key - weight)).Value;
    }

    public void Dispose()
    {
        foreach (var face in families.Values.SelectMany(f => f.Values)) face.Dispose();
    }
}
