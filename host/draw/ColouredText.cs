using SkiaSharp;

namespace Wemble.Host;

/// <summary>Words in another colour inside a line: <c>&lt;color=red&gt;so&lt;/color&gt;</c>, also <c>&lt;color=#B9153A&gt;</c>.</summary>
static class ColouredText
{
    const string Opens = "<color=", Closes = "</color>";

    public static List<(string Text, SKColor? Colour)> Split(string text)
    {
        var parts = new List<(string, SKColor?)>();
        int at = 0;
        while (Next(text, at) is var (start, colour, inside, end, next))
        {
            if (start > at) parts.Add((text[at..start], null));
            if (end > inside) parts.Add((text[inside..end], colour));
            at = next;
        }
        if (at < text.Length) parts.Add((text[at..], null));
        return parts;
    }

    /// <summary>What is no colour that we know stays as the words it is: players type such things too.</summary>
    static (int Start, SKColor Colour, int Inside, int End, int Next)? Next(string text, int from)
    {
        for (int start = text.IndexOf(Opens, from, StringComparison.Ordinal); start >= 0; start = text.IndexOf(Opens, start + 1, StringComparison.Ordinal))
        {
            int inside = text.IndexOf('>', start) + 1;
            int end = inside > 0 ? text.IndexOf(Closes, inside, StringComparison.Ordinal) : -1;
            if (end < 0) return null;
            if (Parse(text[(start + Opens.Length)..(inside - 1)]) is { } colour) return (start, colour, inside, end, end + Closes.Length);
        }
        return null;
    }

    static SKColor? Parse(string name) => name.Trim('"') switch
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
