using System.Globalization;
using System.Text;
using SkiaSharp;
using Topten.RichTextKit;

namespace Wemble.Host;

/// <summary>The fonts that ship with the game.</summary>
public sealed class Fonts(Run run) : IDisposable
{
    internal const string Display = "Lalezar", Plain = "Vazirmatn", Emoji = "Emoji";

    /// <summary>The weight in which the game shows its <see cref="Plain"/> texts.</summary>
    internal const int PlainWeight = 900;

    /// <summary>The typefaces of each family by their weight.</summary>
    readonly Dictionary<string, SortedDictionary<int, SKTypeface>> families = Read(run.Get<Assets>());

    /// <summary>
    /// PERF: every text is laid out with this one block. A new block allocates several kilobytes of buffers, which would be too much for
    /// each row of a scrolling list.
    /// </summary>
    internal TextBlock SharedTextBlock { get; } = new();

    static Dictionary<string, SortedDictionary<int, SKTypeface>> Read(Assets assets)
    {
        var families = new Dictionary<string, SortedDictionary<int, SKTypeface>>(StringComparer.OrdinalIgnoreCase);
        foreach (string file in Directory.GetFiles(Path.Combine(assets.Folder, "fonts"), "*.ttf").Order(StringComparer.Ordinal))
        {
            // A file is named by family and weight, such as "Vazirmatn-900.ttf".
            string[] nameParts = Path.GetFileNameWithoutExtension(file).Split('-');
            string family = nameParts[0];
            int weight = int.Parse(nameParts[1], CultureInfo.InvariantCulture);
            if (!families.TryGetValue(family, out var weights))
            {
                weights = [];
                families[family] = weights;
            }
            weights[weight] = SKTypeface.FromFile(file);
        }
        return families;
    }

    /// <summary>Returns the typeface of a family whose weight is nearest to the given one.</summary>
    internal SKTypeface Of(string family, int weight = 400)
    {
        if (!families.TryGetValue(family, out var weights))
        {
            throw new KeyNotFoundException(
                $"There is no font family '{family}': there are {string.Join(", ", families.Keys)}. More are added in content/fonts.txt.");
        }
        return weights.MinBy(w => Math.Abs(w.Key - weight)).Value;
    }

    /// <summary>
    /// Splits a text into parts that can each be drawn with one typeface. Players write names in all scripts and with emoji, so
    /// <paramref name="preferred"/> may not have all characters.
    /// </summary>
    internal IEnumerable<(string Text, SKTypeface Face)> SplitByTypeface(string text, SKTypeface preferred)
    {
        using (var font = new SKFont(preferred))
        {
            if (font.ContainsGlyphs(text)) return [(text, preferred)];
        }

        var parts = new List<(string, SKTypeface)>();
        int partStart = 0, position = 0;
        var partFace = preferred;
        foreach (var character in text.EnumerateRunes())
        {
            var face = BelongsToPrevious(character) ? partFace : FaceFor(character, preferred);
            bool isPartComplete = face != partFace && position > partStart;  // before the first character, there is no part yet
            if (isPartComplete)
            {
                parts.Add((text[partStart..position], partFace));
                partStart = position;
            }
            partFace = face;
            position += character.Utf16SequenceLength;
        }
        if (position > partStart) parts.Add((text[partStart..position], partFace));
        return parts;
    }

    /// <summary>Whether the character must stay with the one before it: joiners, direction marks, line ends and accents.</summary>
    static bool BelongsToPrevious(Rune character) =>
        Rune.GetUnicodeCategory(character) is UnicodeCategory.Format or UnicodeCategory.Control or UnicodeCategory.NonSpacingMark;

    /// <summary>Returns the first typeface that has the character: the preferred one, the one for plain texts, or the emoji.</summary>
    SKTypeface FaceFor(Rune character, SKTypeface preferred)
    {
        foreach (var face in (SKTypeface[])[preferred, Of(Plain, PlainWeight), Of(Emoji)])
        {
            using var font = new SKFont(face);
            if (font.ContainsGlyph(character.Value)) return face;
        }
        return preferred;
    }

    public void Dispose()
    {
        foreach (var face in families.Values.SelectMany(f => f.Values)) face.Dispose();
    }
}
