using System.Globalization;
using System.Numerics;
using SkiaSharp;

namespace Wemble.Host;

/// <summary>Shows a text. It is laid out when it has changed, and its size is known without drawing it.</summary>
public sealed class Label : Drawable
{
    string text = "";
    float size = 36, width, height;
    Face face;
    Side side = Side.Middle;
    bool shrinkToFit, isWrittenByOthers;
    int maxLines;

    /// <summary>The laid out text. Null when it has to be laid out again.</summary>
    TextLayout? layout;

    /// <summary>The scale at which the layout is drawn. Below 1 if the text was made smaller to fit.</summary>
    float scale = 1;

    /// <summary>Whether the game's language was read from right to left when the text was laid out.</summary>
    bool isLaidOutRightToLeft;

    /// <summary>Parts of it may have a colour of their own: <c>&lt;color=red&gt;so&lt;/color&gt;</c>.</summary>
    public string Text { get => text; set => Change(ref text, value); }

    /// <summary>The font size in pixels.</summary>
    public float Size { get => size; set => Change(ref size, value); }

    public Face Face { get => face; set => Change(ref face, value); }

    /// <summary>The width of the label. Longer lines are broken. If it is 0, the label is as wide as its text.</summary>
    public float Width { get => width; set => Change(ref width, value); }

    /// <summary>
    /// The height of the label if <see cref="ShrinkToFit"/> is set: the text may then be broken into several lines. If it is 0, the text
    /// stays in one line.
    /// </summary>
    public float Height { get => height; set => Change(ref height, value); }

    /// <summary>Whether a long text is made smaller until it fits into the label.</summary>
    public bool ShrinkToFit { get => shrinkToFit; set => Change(ref shrinkToFit, value); }

    /// <summary>
    /// Whether the text comes from other players or a server. Then markup in it is shown as it is, and characters that could change the
    /// reading direction are removed.
    /// </summary>
    public bool IsWrittenByOthers { get => isWrittenByOthers; set => Change(ref isWrittenByOthers, value); }

    /// <summary>The largest number of lines. A longer text is cut off and ends with "...". If it is 0, there is no limit.</summary>
    public int MaxLines { get => maxLines; set => Change(ref maxLines, value); }

    /// <summary>To which side lines are aligned within <see cref="Width"/>.</summary>
    public Side Side { get => side; set => Change(ref side, value); }

    public SKColor Colour { get; set; } = SKColors.White;

    /// <summary>The colour of the outline around the letters, and of their shadow.</summary>
    public SKColor OutlineColour { get; set; }

    /// <summary>The width of the outline on each side of the letters.</summary>
    public float OutlineWidth { get; set; }

    /// <summary>How many pixels the shadow lies below the letters. If it is 0, there is no shadow.</summary>
    public float ShadowOffset { get; set; }

    /// <summary>
    /// The point of the label that lies at the object's position: (0, 0) is the upper left corner, (1, 1) the lower right one.
    /// </summary>
    public Vector2 Pivot { get; set; } = new(.5f, .5f);

    /// <summary>The size of the label: its fixed width and height if they are set, otherwise the size of the text.</summary>
    public Vector2 BoxSize => new(width > 0 ? width : TextSize.X, shrinkToFit && height > 0 ? height : TextSize.Y);

    /// <summary>The size of the text itself.</summary>
    public Vector2 TextSize => Layout.Size * scale;

    public int LineCount => Layout.LineCount;

    /// <summary>The scale at which the text is drawn. Below 1 if it was made smaller to fit.</summary>
    public float ShrinkScale => TextSize.Y / Layout.Size.Y;  // not the field scale: it is outdated until Layout is read

    /// <summary>Whether the text is cut off because of <see cref="MaxLines"/>. Lays out the whole text again to find out.</summary>
    public bool IsTruncated => maxLines > 0 && LayOut(ShownText, width / ShrinkScale).LineCount > maxLines;

    /// <summary>Whether this text is read from right to left. It may be an English name in a Persian game.</summary>
    public bool IsRightToLeft => TextLayout.IsRightToLeft(text, Run.Get<Reading>().RightToLeft);

    /// <summary>
    /// Returns where the caret of a text field stands, as the distance from the left end of the line: before each character, and after the
    /// last one. Only for texts of one line.
    /// </summary>
    public float[] CaretPositions()
    {
        using var line = new TextLayout(
            ShownText, Run.Get<Fonts>(), Typeface, size, width: 0, side, Run.Get<Reading>().RightToLeft,
            hasMarkup: false, findsCarets: true);
        return line.CaretPositions;
    }

    string ShownText =>
        isWrittenByOthers ? TextFromOthers.Clean(text, keepsLines: maxLines != 1) : Run.Get<Reading>().WithLocalDigits(text);

    void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        ForgetLayout();
    }

    void ForgetLayout()
    {
        layout?.Dispose();
        layout = null;
    }

    protected override void Destroyed() => ForgetLayout();

    TextLayout Layout
    {
        get
        {
            bool currentDirection = Run.Get<Reading>().RightToLeft;
            if (layout != null && currentDirection == isLaidOutRightToLeft) return layout;
            ForgetLayout();
            isLaidOutRightToLeft = currentDirection;
            layout = LayOutToFit();
            return layout;
        }
    }

    /// <summary>Lays out the text, and makes it smaller if it must shrink to fit into its box.</summary>
    TextLayout LayOutToFit()
    {
        scale = 1;
        if (!shrinkToFit || width <= 0) return LayOutWithMaxLines(width);
        if (height <= 0)
        {
            // Only the width is limited: the text stays in one line.
            var line = LayOutWithMaxLines(0);
            scale = Math.Min(1, width / Math.Max(1, line.Size.X));
            return line;
        }
        // Smaller letters leave room for more words in a line, so the text is laid out again for each scale that is tried. Below .3 it
        // stays as it is, even if it doesn't fit.
        while (true)
        {
            var lines = LayOutWithMaxLines(width / scale);
            bool fits = lines.Size.Y * scale <= height && lines.Size.X * scale <= width + 1;
            if (fits || scale < .3f) return lines;
            lines.Dispose();
            scale *= .94f;
        }
    }

    /// <summary>Lays out the text. If it has too many lines, as much as possible is kept, followed by "...".</summary>
    TextLayout LayOutWithMaxLines(float lineWidth)
    {
        string shown = ShownText;
        var all = LayOut(shown, lineWidth);
        if (maxLines <= 0 || all.LineCount <= maxLines) return all;

        // Binary search for the largest number of characters that fit.
        int[] characterStarts = StringInfo.ParseCombiningCharacters(shown);
        int fitting = 0, tooMany = characterStarts.Length;
        while (tooMany - fitting > 1)
        {
            int tried = (fitting + tooMany) / 2;
            if (Truncated(tried).LineCount <= maxLines) fitting = tried;
            else tooMany = tried;
        }
        return Truncated(fitting);

        TextLayout Truncated(int count) => LayOut(shown[..characterStarts[count]].TrimEnd() + "...", lineWidth);
    }

    TextLayout LayOut(string shown, float lineWidth) =>
        new(shown, Run.Get<Fonts>(), Typeface, size, lineWidth, side, isLaidOutRightToLeft, hasMarkup: !isWrittenByOthers);

    SKTypeface Typeface =>
        face == Face.Display ? Run.Get<Fonts>().Of(Fonts.Display) : Run.Get<Fonts>().Of(Fonts.Plain, Fonts.PlainWeight);

    protected internal override void Paint(Painter p)
    {
        if (text.Length == 0) return;
        var lines = Layout;
        var boxSize = BoxSize;
        float x = AlignmentOffset(boxSize.X);
        float y = (boxSize.Y - TextSize.Y) / 2;
        var corner = -boxSize * Pivot + new Vector2(x, y);
        // From back to front: the shadow, which is a second outline further down, then the outline and the letters.
        if (ShadowOffset > 0) p.DrawText(lines, corner + new Vector2(0, ShadowOffset), scale, OutlineColour, OutlineWidth);
        if (OutlineWidth > 0) p.DrawText(lines, corner, scale, OutlineColour, OutlineWidth);
        p.DrawText(lines, corner, scale, Colour);
    }

    /// <summary>
    /// How far a text is moved to the right to be aligned, if it was made smaller to fit into one line. All other texts are aligned by
    /// their <see cref="TextLayout"/>, so it is 0 for them.
    /// </summary>
    float AlignmentOffset(float boxWidth)
    {
        bool shrinksIntoOneLine = shrinkToFit && width > 0 && height <= 0;  // a height of 0 means one line
        if (!shrinksIntoOneLine) return 0;
        float free = boxWidth - TextSize.X;
        return side switch
        {
            Side.Middle => free / 2,
            Side.Left => 0,
            Side.Right => free,
            Side.Start => isLaidOutRightToLeft ? free : 0,
            _ => isLaidOutRightToLeft ? 0 : free,
        };
    }
}
