using System.Globalization;
using System.Text;
using SkiaSharp;
using Topten.RichTextKit;

namespace Wemble.Host;

/// <summary>The fonts that ship with the game.</summary>
public sealed class Fonts(Run run) : IDisposable
{
    internal const string Display = "Lalezar", Plain = "Vazirmatn", Signs = "Emoji";

    readonly Dictionary<string, SortedDictionary<int, SKTypeface>> families = Read(run.Get<Assets>());

    /// <summary>PERF: all words are set in this one, in turn. A new one brings several kilobytes of buffers, for each row of a list that scrolls.</summary>
    internal TextBlock Block { get; } = new();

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

    /// <summary>The family in the weight next to the one asked for.</summary>
    internal SKTypeface Of(string family, int weight = 400)
    {
        if (!families.TryGetValue(family, out var weights))
            throw new KeyNotFoundException($"There is no font family '{family}': there are {string.Join(", ", families.Keys)}. More are added in content/fonts.txt.");
        return weights.MinBy(w => Math.Abs(w.Key - weight)).Value;
    }

    /// <summary>Cuts a text where its own face lacks a letter: players write names in all scripts, and with emoji.</summary>
    internal IEnumerable<(string Text, SKTypeface Face)> Split(string text, SKTypeface own)
    {
        using (var font = new SKFont(own))
            if (font.ContainsGlyphs(text)) return [(text, own)];
        var parts = new List<(string, SKTypeface)>();
        int start = 0, at = 0;
        var face = own;
        foreach (var letter in text.EnumerateRunes())
        {
            var fitting = IsSilent(letter) ? face : FaceWith(letter, own);
            if (fitting != face && at > start)
            {
                parts.Add((text[start..at], face));
                start = at;
            }
            face = fitting;
            at += letter.Utf16SequenceLength;
        }
        if (at > start) parts.Add((text[start..at], face));
        return parts;
    }

    /// <summary>Joiners, directions, line ends: they belong to the letter before them.</summary>
    static bool IsSilent(Rune letter) =>
        Rune.GetUnicodeCategory(letter) is UnicodeCategory.Format or UnicodeCategory.Control or UnicodeCategory.NonSpacingMark;

    SKTypeface FaceWith(Rune letter, SKTypeface own)
    {
        foreach (var face in (SKTypeface[])[own, Of(Plain, 900), Of(Signs)])
        {
            using var font = new SKFont(face);
            if (font.ContainsGlyph(letter.Value)) return face;
        }
        return own;
    }

    public void Dispose()
    {
        foreach (var face in families.Values.SelectMany(f => f.Values)) face.Dispose();
    }
}
