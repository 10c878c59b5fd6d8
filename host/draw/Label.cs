using System.Globalization;
using System.Numerics;
using SkiaSharp;

namespace Wemble.Host;

/// <summary>Words. Laid out when they change, and measured without being drawn.</summary>
public sealed class Label : Drawable
{
    string text = "";
    float size = 36, width, height;
    Face face;
    Side side = Side.Middle;
    bool shrinkToFit, isOutside;
    int mostLines;
    TextLayout? layout;
    float shrunk = 1;
    bool rightToLeft;

    /// <summary>Parts may have a colour of their own: <c>&lt;color=red&gt;so&lt;/color&gt;</c>.</summary>
    public string Text { get => text; set => Change(ref text, value); }

    /// <summary>The height of the type in pixels, as designers give it.</summary>
    public float Size { get => size; set => Change(ref size, value); }

    public Face Face { get => face; set => Change(ref face, value); }

    /// <summary>The room in a line, longer ones are broken; 0: as long as the words are.</summary>
    public float Width { get => width; set => Change(ref width, value); }

    /// <summary>The room for all lines, where <see cref="ShrinkToFit"/> breaks lines too; 0: one line keeps to <see cref="Width"/>.</summary>
    public float Height { get => height; set => Change(ref height, value); }

    /// <summary>Longer words are set smaller instead of breaking or running out of their room.</summary>
    public bool ShrinkToFit { get => shrinkToFit; set => Change(ref shrinkToFit, value); }

    /// <summary>Others wrote it: nothing in it is markup, and nothing turns the direction of reading.</summary>
    public bool IsWrittenByOthers { get => isOutside; set => Change(ref isOutside, value); }

    /// <summary>What needs more lines ends in dots; 0: as many as it takes.</summary>
    public int MaxLines { get => mostLines; set => Change(ref mostLines, value); }

    /// <summary>Where lines begin inside <see cref="Width"/>.</summary>
    public Side Side { get => side; set => Change(ref side, value); }

    public SKColor Colour { get; set; } = SKColors.White;

    /// <summary>Drawn behind the letters, <see cref="EdgeWidth"/> pixels wide on each side and <see cref="Drop"/> pixels further down.</summary>
    public SKColor Edge { get; set; }
    public float EdgeWidth { get; set; }
    public float Drop { get; set; }

    /// <summary>The point of its room that lies on the object's place, in shares from the upper left.</summary>
    public Vector2 Pivot { get; set; } = new(.5f, .5f);

    /// <summary>The room it takes: its own width, or <see cref="Width"/> where that is set.</summary>
    public Vector2 BoxSize => new(width > 0 ? width : TextSize.X, shrinkToFit && height > 0 ? height : TextSize.Y);

    /// <summary>The size of the words themselves.</summary>
    public Vector2 TextSize => Layout.Size * shrunk;

    public int LineCount => Layout.LineCount;

    /// <summary>The share of its size that it is set in.</summary>
    public float ShrinkScale => TextSize.Y / Layout.Size.Y;

    /// <summary>It needs more than <see cref="MaxLines"/>.</summary>
    public bool IsTruncated => mostLines > 0 && LayOut(Said, width / ShrinkScale).LineCount > mostLines;

    public bool IsRightToLeft => TextLayout.IsRightToLeft(text, Run.Get<Reading>().RightToLeft);

    /// <summary>For one line of outside text: how far from its left end a caret stands before each character, and after the last.</summary>
    public float[] CaretPositions()
    {
        using var line = new TextLayout(Said, Run.Get<Fonts>(), Typeface, size, 0, side, Run.Get<Reading>().RightToLeft, hasMarkup: false, findsCarets: true);
        return line.CaretPositions;
    }

    string Said => isOutside ? TextFromOthers.Clean(text, keepsLines: mostLines != 1) : Run.Get<Reading>().WithLocalDigits(text);

    void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        Forget();
    }

    void Forget()
    {
        layout?.Dispose();
        layout = null;
    }

    protected override void Destroyed() => Forget();

    TextLayout Layout
    {
        get
        {
            bool turned = Run.Get<Reading>().RightToLeft;
            if (layout != null && turned == rightToLeft) return layout;
            Forget();
            rightToLeft = turned;
            return layout = LayOut();
        }
    }

    TextLayout LayOut()
    {
        shrunk = 1;
        if (!shrinkToFit || width <= 0) return LayOut(width);
        if (height <= 0)
        {
            var line = LayOut(0);
            shrunk = Math.Min(1, width / Math.Max(1, line.Size.X));
            return line;
        }
        while (true)
        {
            var lines = LayOut(width / shrunk);
            if (shrunk < .3f || lines.Size.Y * shrunk <= height && lines.Size.X * shrunk <= width + 1) return lines;
            lines.Dispose();
            shrunk *= .94f;
        }
    }

    TextLayout LayOut(float room)
    {
        string said = Said;
        var all = LayOut(said, room);
        if (mostLines <= 0 || all.LineCount <= mostLines) return all;
        int[] letters = StringInfo.ParseCombiningCharacters(said);
        int fit = 0, tooMany = letters.Length;
        while (tooMany - fit > 1)
        {
            int tried = (fit + tooMany) / 2;
            if (Cut(tried).LineCount <= mostLines) fit = tried;
            else tooMany = tried;
        }
        return Cut(fit);

        TextLayout Cut(int count) => LayOut(said[..letters[count]].TrimEnd() + "...", room);
    }

    TextLayout LayOut(string words, float room) => new(words, Run.Get<Fonts>(), Typeface, size, room, side, rightToLeft, hasMarkup: !isOutside);

    SKTypeface Typeface => face == Face.Display ? Run.Get<Fonts>().Of(Fonts.Display) : Run.Get<Fonts>().Of(Fonts.Plain, 900);

    protected internal override void Paint(Painter p)
    {
        if (text.Length == 0) return;
        var words = Layout;
        Vector2 room = BoxSize, corner = -room * Pivot + new Vector2(Indent(room.X), (room.Y - TextSize.Y) / 2);
        if (EdgeWidth > 0 || Drop > 0)
        {
            if (Drop > 0) p.Words(words, corner + new Vector2(0, Drop), shrunk, Edge, EdgeWidth);
            p.Words(words, corner, shrunk, Edge, EdgeWidth);
        }
        p.Words(words, corner, shrunk, Colour);
    }

    /// <summary>Broken lines are aligned by the layout; one line stands where its room says.</summary>
    float Indent(float room)
    {
        if (width <= 0 || !shrinkToFit || height > 0) return 0;
        float free = room - TextSize.X;
        return side switch
        {
            Side.Middle => free / 2,
            Side.Left => 0,
            Side.Right => free,
            _ => side == Side.Start == rightToLeft ? free : 0,
        };
    }
}
