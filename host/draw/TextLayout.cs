using System.Numerics;
using SkiaSharp;
using Topten.RichTextKit;

namespace Wemble.Host;

/// <summary>
/// A text that is laid out: its lines are broken, letters are joined, and parts with another reading direction, such as numbers in a
/// Persian line, are in their right place. It never changes.
/// </summary>
sealed class TextLayout : IDisposable
{
    // The distances of lines are shares of the font size, instead of the font's own values. So a word in another font doesn't move its
    // line, and texts of letters or digits both look centred.
    const float LineHeight = 1.3f, BaselineBelowMiddle = .24f;

    /// <summary>The smallest width of a space. The game's display font has so narrow ones that words seem to be joined.</summary>
    const float MinSpaceWidth = .23f;

    /// <summary>The last line should be at least this share of the longest line.</summary>
    const float MinLastLine = .45f;

    /// <summary>Glyphs of one font and colour that follow each other. If the colour is null, they get the label's colour.</summary>
    readonly record struct GlyphRun(SKTypeface Typeface, float Size, ushort[] Glyphs, SKPoint[] Positions, SKColor? Colour);

    readonly List<GlyphRun> glyphRuns = [];
    (SKTextBlob Blob, SKColor? Colour, SKRect Bounds)[]? blobs;

    /// <summary>Stands for this text in a <see cref="DrawParameters.ContentNumber"/>. The painter sets it at the first drawing.</summary>
    public ulong Number;

    /// <param name="width">Longer lines are broken. If it is 0, lines end only where the text says so.</param>
    /// <param name="hasMarkup">Whether tags for colours are read.</param>
    /// <param name="findsCarets">Whether <see cref="CaretPositions"/> is needed.</param>
    public TextLayout(string text, Fonts fonts, SKTypeface typeface, float size, float width, Side side, bool languageIsRightToLeft,
        bool hasMarkup = true, bool findsCarets = false)
    {
        string originalText = text;
        text = text.Replace("…", "...");  // in the display font, the single character looks like one dot
        var block = fonts.SharedTextBlock;
        block.Clear();
        block.FontMapper = new GivenFontMapper();
        block.BaseDirection = IsRightToLeft(text, languageIsRightToLeft) ? TextDirection.RTL : TextDirection.LTR;
        block.Alignment = AlignmentOf(side, languageIsRightToLeft);
        block.MaxWidth = width > 0 ? width : null;
        foreach (var (part, colour) in hasMarkup ? ColouredText.Split(text) : [(text, null)])
        {
            // Characters that the typeface lacks are in pieces with another one.
            foreach (var (piece, face) in fonts.SplitByTypeface(part, typeface))
                AddText(block, piece, face, size, colour ?? SKColors.Empty);
        }
        LineCount = block.LineCount;
        if (LineCount > 1 && !text.Contains('\n')) BalanceLines(block);
        Size = new(block.MeasuredWidth, Math.Max(1, LineCount) * size * LineHeight);

        // Balancing makes the block narrower than the label, so its lines are moved to keep their alignment.
        float indent = (width - (block.MaxWidth ?? width)) * ShareBeforeLine(block.Alignment);
        for (int i = 0; i < block.Lines.Count; i++) AddLine(block.Lines[i], i, size, indent);
        if (findsCarets) CaretPositions = FindCarets(block, originalText);
    }

    /// <summary>Where a caret stands before each character, and after the last one. Empty unless it was asked for.</summary>
    public float[] CaretPositions { get; } = [];

    public Vector2 Size { get; }
    public int LineCount { get; }

    /// <summary>
    /// Avoids a very short last line, which looks bad. The lines before it are broken earlier, as long as this needs no additional line and
    /// breaks no word.
    /// </summary>
    static void BalanceLines(TextBlock block)
    {
        MakeNarrower(block);
        if (IsSingleWord(block.Lines[^1])) MoveWordToLastLine(block);  // the block couldn't be made narrow enough
    }

    /// <summary>
    /// Makes the block narrower, step by step. So more words move down, until the last line is long enough to look well.
    /// </summary>
    static void MakeNarrower(TextBlock block)
    {
        int lineCount = block.LineCount;
        while (IsTooShort(block.Lines[^1], block))
        {
            float? previousMaxWidth = block.MaxWidth;
            float longestLine = block.MeasuredWidth;
            block.MaxWidth = longestLine - 1;  // breaks the lines anew, and so changes MeasuredWidth
            bool isNarrower = block.MeasuredWidth < longestLine;  // false if the longest line is a single letter, which can't be broken
            bool isBetter = isNarrower && block.LineCount == lineCount && block.Lines.SkipLast(1).All(EndsWithWholeWord);
            if (isBetter) continue;
            block.MaxWidth = previousMaxWidth;
            return;
        }
    }

    static bool IsTooShort(TextLine lastLine, TextBlock block) =>
        lastLine.Width < MinLastLine * block.MeasuredWidth || IsSingleWord(lastLine);

    /// <summary>Moves one more word down to the last line, unless the text would need another line then.</summary>
    static void MoveWordToLastLine(TextBlock block)
    {
        int lineCount = block.LineCount;
        var lineAbove = block.Lines[^2];
        var spaceBeforeLastWord = lineAbove.Runs.Where(IsSpaceBetweenWords).MaxBy(run => run.Start);
        if (spaceBeforeLastWord == null) return;
        var (position, style) = (spaceBeforeLastWord.Start, spaceBeforeLastWord.Style);
        ReplaceSpaceWith("\n");  // now the last line begins with this word
        if (block.LineCount != lineCount) ReplaceSpaceWith(" ");  // undoes it

        void ReplaceSpaceWith(string character)
        {
            block.DeleteText(position, 1);
            block.InsertText(position, character, style);
        }
    }

    static bool IsSingleWord(TextLine line) => !line.Runs.Any(IsSpaceBetweenWords);

    static bool IsSpaceBetweenWords(FontRun run) => run.RunKind != FontRunKind.TrailingWhitespace && run.CodePoints.Contains(' ');

    static bool EndsWithWholeWord(TextLine line) => line.Runs.Any(run => run.RunKind == FontRunKind.TrailingWhitespace);

    /// <summary>The share of a line's free space that lies to the left of it.</summary>
    static float ShareBeforeLine(TextAlignment alignment) => alignment switch
    {
        TextAlignment.Left => 0,
        TextAlignment.Right => 1,
        _ => .5f,
    };

    static float[] FindCarets(TextBlock block, string text)
    {
        float[] carets = new float[text.Length + 1];
        if (text.Length == 0) return carets;
        int codePoint = 0;  // the block counts code points, the text counts UTF-16 characters
        for (int i = 0; i <= text.Length; i++)
        {
            carets[i] = block.GetCaretInfo(new(codePoint)).CaretXCoord;
            if (i == text.Length) break;
            if (text[i] == '…') codePoint += 3;  // the block contains three dots instead
            else if (!char.IsHighSurrogate(text[i])) codePoint++;  // two surrogates are one code point, counted at the second
        }
        return carets;
    }

    /// <summary>Adds a text to the block. Its spaces get a style of their own, so that they can be made wider.</summary>
    static void AddText(TextBlock block, string text, SKTypeface typeface, float size, SKColor colour)
    {
        using var font = new SKFont(typeface, size);
        float addedSpaceWidth = Math.Max(0, MinSpaceWidth * size - font.MeasureText(" "));
        int end;
        for (int start = 0; start < text.Length; start = end)
        {
            bool isSpace = text[start] == ' ';
            end = start + 1;
            while (end < text.Length && (text[end] == ' ') == isSpace) end++;
            var style = new FontStyle(typeface) { FontSize = size, TextColor = colour, LetterSpacing = isSpace ? addedSpaceWidth : 0 };
            block.AddText(text[start..end], style);
        }
    }

    /// <summary>
    /// Whether a text is written from right to left. In a Persian game, a single Persian letter is enough, even if the text begins with an
    /// English name. In an English game, the first letter decides. Texts without letters, such as "+5", are written from left to right.
    /// </summary>
    /// <param name="languageIsRightToLeft">The reading direction of the game's language.</param>
    internal static bool IsRightToLeft(string text, bool languageIsRightToLeft)
    {
        foreach (char c in text)
        {
            if (IsRightToLeftLetter(c)) return true;
            if (!languageIsRightToLeft && char.IsLetter(c)) return false;
        }
        return false;
    }

    /// <summary>Letters of Hebrew, Arabic and related scripts, but not their digits.</summary>
    static bool IsRightToLeftLetter(char c)
    {
        if (c is >= '\u0660' and <= '\u066C') return false;
        return c is >= '\u0590' and <= '\u06EF' or >= '\uFB1D' and <= '\uFDFF' or >= '\uFE70' and <= '\uFEFC';
    }

    static TextAlignment AlignmentOf(Side side, bool languageIsRightToLeft) => side switch
    {
        Side.Middle => TextAlignment.Center,
        Side.Left => TextAlignment.Left,
        Side.Right => TextAlignment.Right,
        Side.Start => languageIsRightToLeft ? TextAlignment.Right : TextAlignment.Left,
        _ => languageIsRightToLeft ? TextAlignment.Left : TextAlignment.Right,
    };

    /// <summary>Copies the glyphs of a line, because <see cref="Fonts.SharedTextBlock"/> is used again for the next text.</summary>
    void AddLine(TextLine line, int index, float size, float indent)
    {
        // The block places lines by the heights of their fonts. Here all lines have the same distance, so they are moved.
        float lineMiddle = (index + .5f) * size * LineHeight;
        float baseline = lineMiddle + size * BaselineBelowMiddle;
        float moveDown = baseline - line.YCoord - line.BaseLine;
        foreach (var run in line.Runs)
        {
            // The spaces at the end include the line break, which some fonts draw as a box.
            if (run.Glyphs.Length == 0 || run.RunKind == FontRunKind.TrailingWhitespace) continue;
            var positions = new SKPoint[run.GlyphPositions.Length];
            for (int i = 0; i < positions.Length; i++)
            {
                var position = run.GlyphPositions[i];
                positions[i] = new(position.X + indent, position.Y + moveDown);
            }
            SKColor? colour = run.Style.TextColor == SKColors.Empty ? null : run.Style.TextColor;
            glyphRuns.Add(new(run.Typeface, run.Style.FontSize, run.Glyphs.ToArray(), positions, colour));
        }
    }

    /// <summary>
    /// The text in the form that the renderer needs: one blob for each part of a single colour. PERF: they are made only when the text is
    /// first drawn.
    /// </summary>
    public (SKTextBlob Blob, SKColor? Colour, SKRect Bounds)[] Blobs => blobs ??= MakeBlobs();

    (SKTextBlob, SKColor?, SKRect)[] MakeBlobs()
    {
        var made = new List<(SKTextBlob, SKColor?, SKRect)>();
        using var builder = new SKTextBlobBuilder();
        for (int i = 0; i < glyphRuns.Count; i++)
        {
            var run = glyphRuns[i];
            using var font = new SKFont(run.Typeface, run.Size)
            {
                Edging = SKFontEdging.Antialias, Hinting = SKFontHinting.None, Subpixel = true, LinearMetrics = true, BaselineSnap = false,
            };
            builder.AddPositionedRun(run.Glyphs, font, run.Positions);
            bool nextHasSameColour = i + 1 < glyphRuns.Count && glyphRuns[i + 1].Colour == run.Colour;
            if (nextHasSameColour) continue;
            var blob = builder.Build()!;  // made of all runs since the last blob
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

    /// <summary>A text style that already has its typeface, instead of the name of a font family.</summary>
    sealed class FontStyle(SKTypeface typeface) : Style
    {
        public SKTypeface Typeface => typeface;
    }

    sealed class GivenFontMapper : FontMapper
    {
        public override SKTypeface TypefaceFromStyle(IStyle style, bool ignoreFontVariants) => ((FontStyle)style).Typeface;
    }
}
