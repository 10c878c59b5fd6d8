using System.Numerics;
using SkiaSharp;
using Topten.RichTextKit;

namespace Wemble.Host;

/// <summary>Words laid out once as runs of glyphs, in reading order: joined letters, digits and Latin inside Persian lines.</summary>
sealed class TextLayout : IDisposable
{
    // Lines are set by these shares of the size, not by a font's own metrics:
    // a word in a fallback font moves nothing, and words and digits both look centred.
    const float LinePitch = 1.3f, BaselineBelowMiddle = .24f, LeastSpace = .23f;

    /// <summary>Of the longest line.</summary>
    const float LeastLastLine = .45f;

    readonly record struct Run(SKTypeface Typeface, float Size, ushort[] Glyphs, SKPoint[] Places, SKColor? Colour);

    readonly List<Run> runs = [];
    (SKTextBlob Blob, SKColor? Colour, SKRect Bounds)[]? blobs;

    /// <summary>The painter's.</summary>
    public ulong Number;

    /// <param name="width">Longer lines are broken there; 0: only where the text says.</param>
    public TextLayout(string text, Fonts fonts, SKTypeface typeface, float size, float width, Side side, bool rightToLeft,
        bool hasMarkup = true, bool findsCarets = false)
    {
        string written = text;
        text = text.Replace("…", "...");  // as one letter, the display face draws a single dot
        var block = fonts.Block;
        block.Clear();
        block.FontMapper = new Mapper();
        block.BaseDirection = IsRightToLeft(text, rightToLeft) ? TextDirection.RTL : TextDirection.LTR;
        block.Alignment = AlignmentOf(side, rightToLeft);
        block.MaxWidth = width > 0 ? width : null;
        foreach (var (part, colour) in hasMarkup ? ColouredText.Split(text) : [(text, null)])
            foreach (var (words, face) in fonts.Split(part, typeface))
                AddWords(block, words, face, size, colour ?? SKColors.Empty);
        LineCount = block.LineCount;
        if (LineCount > 1 && !text.Contains('\n')) EvenOut(block);
        Size = new(block.MeasuredWidth, Math.Max(1, LineCount) * size * LinePitch);
        float indent = (width - (block.MaxWidth ?? width)) * ShareBefore(block.Alignment);
        for (int i = 0; i < block.Lines.Count; i++) Take(block.Lines[i], i, size, indent);
        if (findsCarets) CaretPositions = CaretsOf(block, written);
    }

    public float[] CaretPositions { get; } = [];

    /// <summary>A word alone in the last line looks lost: the others are broken earlier, while that costs no line and splits no word.</summary>
    static void EvenOut(TextBlock block)
    {
        Narrow(block);
        if (IsOneWord(block.Lines[^1])) BringAWordDown(block);
    }

    static void Narrow(TextBlock block)
    {
        int count = block.LineCount;
        while (block.Lines[^1] is var last && (last.Width < LeastLastLine * block.MeasuredWidth || IsOneWord(last)))
        {
            float? before = block.MaxWidth;
            float longest = block.MeasuredWidth;
            block.MaxWidth = longest - 1;
            if (block.LineCount == count && block.MeasuredWidth < longest && block.Lines.SkipLast(1).All(EndsWithAWord)) continue;
            block.MaxWidth = before;
            return;
        }
    }

    /// <summary>Where the lines above are too full to be narrower.</summary>
    static void BringAWordDown(TextBlock block)
    {
        int count = block.LineCount;
        if (block.Lines[^2].Runs.Where(IsBlank).MaxBy(run => run.Start) is not { } blank) return;
        var (place, style) = (blank.Start, blank.Style);
        Put("\n");
        if (block.LineCount != count) Put(" ");

        void Put(string sign)
        {
            block.DeleteText(place, 1);
            block.InsertText(place, sign, style);
        }
    }

    static bool IsOneWord(TextLine line) => !line.Runs.Any(IsBlank);

    /// <summary>Between words of a line.</summary>
    static bool IsBlank(FontRun run) => run.RunKind != FontRunKind.TrailingWhitespace && run.CodePoints.Contains(' ');

    /// <summary>Of the room that lines leave free.</summary>
    static float ShareBefore(TextAlignment alignment) => alignment switch { TextAlignment.Left => 0, TextAlignment.Right => 1, _ => .5f };

    static bool EndsWithAWord(TextLine line) => line.Runs.Any(run => run.RunKind == FontRunKind.TrailingWhitespace);

    static float[] CaretsOf(TextBlock block, string text)
    {
        float[] carets = new float[text.Length + 1];
        for (int i = 0, point = 0; text.Length > 0 && i <= text.Length; i++)
        {
            carets[i] = block.GetCaretInfo(new(point)).CaretXCoord;
            if (i < text.Length) point += text[i] == '…' ? 3 : char.IsHighSurrogate(text[i]) ? 0 : 1;
        }
        return carets;
    }

    /// <summary>Spaces get a style of their own: the display face has such narrow ones that words run together.</summary>
    static void AddWords(TextBlock block, string text, SKTypeface typeface, float size, SKColor colour)
    {
        using var font = new SKFont(typeface, size);
        float wider = Math.Max(0, LeastSpace * size - font.MeasureText(" "));
        for (int start = 0, end; start < text.Length; start = end)
        {
            bool isSpace = text[start] == ' ';
            end = start + 1;
            while (end < text.Length && text[end] == ' ' == isSpace) end++;
            block.AddText(text[start..end], new FaceStyle(typeface) { FontSize = size, TextColor = colour, LetterSpacing = isSpace ? wider : 0 });
        }
    }

    public Vector2 Size { get; }
    public int LineCount { get; }

    /// <summary>An English name keeps its order in a Persian game, and so do figures: "+5" is no "5+".</summary>
    internal static bool IsRightToLeft(string text, bool rightToLeft)
    {
        foreach (char c in text)
        {
            if (c is >= '\u0590' and <= '\u06EF' and not (>= '\u0660' and <= '\u066C') or >= '\uFB1D' and <= '\uFDFF' or >= '\uFE70' and <= '\uFEFC') return true;
            if (!rightToLeft && char.IsLetter(c)) return false;
        }
        return false;
    }

    static TextAlignment AlignmentOf(Side side, bool rightToLeft) => side switch
    {
        Side.Middle => TextAlignment.Center,
        Side.Left => TextAlignment.Left,
        Side.Right => TextAlignment.Right,
        Side.Start => rightToLeft ? TextAlignment.Right : TextAlignment.Left,
        _ => rightToLeft ? TextAlignment.Left : TextAlignment.Right,
    };

    void Take(TextLine line, int index, float size, float indent)
    {
        float baseline = (index + .5f) * size * LinePitch + size * BaselineBelowMiddle;
        float down = baseline - line.YCoord - line.BaseLine;
        foreach (var run in line.Runs)
        {
            // Blanks at the end include the line break, which some faces draw as a box.
            if (run.Glyphs.Length == 0 || run.RunKind == FontRunKind.TrailingWhitespace) continue;
            var places = new SKPoint[run.GlyphPositions.Length];
            for (int i = 0; i < places.Length; i++) places[i] = new(run.GlyphPositions[i].X + indent, run.GlyphPositions[i].Y + down);
            runs.Add(new(run.Typeface, run.Style.FontSize, run.Glyphs.ToArray(), places,
                run.Style.TextColor == SKColors.Empty ? null : run.Style.TextColor));
        }
    }

    /// <summary>One for each stretch of a colour. Made at the first drawing: a run without a window needs none.</summary>
    public (SKTextBlob Blob, SKColor? Colour, SKRect Bounds)[] Blobs => blobs ??= MakeBlobs();

    (SKTextBlob, SKColor?, SKRect)[] MakeBlobs()
    {
        var made = new List<(SKTextBlob, SKColor?, SKRect)>();
        using var builder = new SKTextBlobBuilder();
        for (int i = 0; i < runs.Count; i++)
        {
            var run = runs[i];
            using var font = new SKFont(run.Typeface, run.Size)
            {
                Edging = SKFontEdging.Antialias, Hinting = SKFontHinting.None, Subpixel = true, LinearMetrics = true, BaselineSnap = false,
            };
            builder.AddPositionedRun(run.Glyphs, font, run.Places);
            if (i + 1 < runs.Count && runs[i + 1].Colour == run.Colour) continue;
            var blob = builder.Build()!;
            made.Add((blob, run.Colour, blob.Bounds));
        }
        return [.. made];
    }

    public void Dispose()
    {
        if (blobs == null) return;
        foreach (var (blob, _, _) in blobs) blob.Dispose();
        blobs = null;
    }

    sealed class FaceStyle(SKTypeface face) : Style
    {
        public SKTypeface Face => face;
    }

    sealed class Mapper : FontMapper
    {
        public override SKTypeface TypefaceFromStyle(IStyle style, bool ignoreFontVariants) => ((FaceStyle)style).Face;
    }
}
