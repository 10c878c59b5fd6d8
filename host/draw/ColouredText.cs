using SkiaSharp;

namespace Wemble.Host;

/// <summary>
/// Reads colours inside a text: <c>&lt;color=red&gt;so&lt;/color&gt;</c> or <c>&lt;color=#B9153A&gt;so&lt;/color&gt;</c>.
/// </summary>
static class ColouredText
{
    const string OpeningTagPrefix = "<color=", ClosingTag = "</color>";

    /// <summary>A part of a text between two tags. All numbers are positions in the text.</summary>
    readonly record struct ColouredPart(int TagStart, SKColor Colour, int TextStart, int TextEnd, int TagEnd);

    /// <summary>Splits a text into parts of one colour and removes the tags. The colour is null for parts without a tag.</summary>
    public static List<(string Text, SKColor? Colour)> Split(string text)
    {
        var parts = new List<(string, SKColor?)>();
        int position = 0;
        while (FindNext(text, position) is { } coloured)
        {
            if (coloured.TagStart > position) parts.Add((text[position..coloured.TagStart], null));
            if (coloured.TextEnd > coloured.TextStart) parts.Add((text[coloured.TextStart..coloured.TextEnd], coloured.Colour));
            position = coloured.TagEnd;
        }
        if (position < text.Length) parts.Add((text[position..], null));
        return parts;
    }

    /// <summary>
    /// Finds the next part that stands between two tags. Tags with an unknown colour don't count and stay in the text, because players may
    /// write such things too.
    /// </summary>
    static ColouredPart? FindNext(string text, int from)
    {
        int start = text.IndexOf(OpeningTagPrefix, from, StringComparison.Ordinal);
        while (start >= 0)
        {
            int openingTagEnd = text.IndexOf('>', start);
            if (openingTagEnd < 0) return null;
            int textStart = openingTagEnd + 1;
            int textEnd = text.IndexOf(ClosingTag, textStart, StringComparison.Ordinal);
            if (textEnd < 0) return null;
            var colour = ParseColour(text[(start + OpeningTagPrefix.Length)..openingTagEnd]);
            if (colour != null) return new(start, colour.Value, textStart, textEnd, textEnd + ClosingTag.Length);
            start = text.IndexOf(OpeningTagPrefix, start + 1, StringComparison.Ordinal);
        }
        return null;
    }

    static SKColor? ParseColour(string name) => name.Trim('"') switch
    {
        "red" => new SKColor(0xFFF8434F),
        "green" => new SKColor(0xFF2E8F24),
        "blue" => new SKColor(0xFF1868BE),
        "yellow" => new SKColor(0xFFFFC928),
        "orange" => new SKColor(0xFFFF8529),
        "white" => SKColors.White,
        "black" => new SKColor(0xFF5A2E3E),
        ['#', ..] code when code.Length == 7 && SKColor.TryParse(code, out var colour) => colour,
        _ => null,
    };
}
