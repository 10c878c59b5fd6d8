using System.Numerics;
using SkiaSharp;

namespace Wemble.Host;

/// <summary>The only way to the screen: game code never holds a native drawing object. It writes strokes down; their pixels come later.</summary>
public sealed class Painter
{
    /// <summary>Places are told apart this finely in a pixel: what stands still must not tremble by rounding.</summary>
    const float Steps = 64;

    Matrix3x2 place;
    float alpha;
    SKColor tint;
    ulong numbered;

    internal DrawCommands Commands { get; } = new();

    /// <summary>The world is going to be painted at half its size.</summary>
    internal bool IsHalfResolution { get; set; }

    /// <summary>A player watches: a page that isn't read yet is not waited for while another size of the picture is there.</summary>
    internal bool AvoidsWaiting { get; set; }

    /// <summary>What is painted is half faded, as a dialog that comes: a picture that isn't read yet comes a few frames later, and none of them waits.</summary>
    internal bool MaySkipPictures { get; set; }

    /// <summary>What is painted next stands there.</summary>
    internal void SetTransform(in Matrix3x2 at, float withAlpha, SKColor withTint)
    {
        place = at;
        place.Translation = Vector2.Round(at.Translation * Steps) / Steps;
        alpha = withAlpha;
        tint = withTint;
    }

    /// <summary>Draws a picture whose upper left corner lies at the origin of <paramref name="at"/>.</summary>
    /// <param name="at">From picture pixels to the pixels of what is painted.</param>
    /// <param name="tint">Multiplied with the picture's colours.</param>
    /// <param name="glows">Adds its light instead of covering.</param>
    /// <param name="overlay">Covers the picture's colours, as strongly as its alpha says: a flash of white.</param>
    public void Picture(Picture picture, in Matrix3x2 at, SKColor tint, float alpha = 1, bool glows = false, SKColor overlay = default) =>
        Image(picture, null, at, Shade(tint, alpha), glows, overlay);

    /// <summary>Draws a part of a picture, given in its pixels; the part's upper left corner lies at the origin of <paramref name="at"/>.</summary>
    public void PartOf(Picture picture, SKRect part, in Matrix3x2 at, SKColor overlay = default)
    {
        if (part.IntersectsWith(picture.DrawnArea))
            Image(picture, part, Matrix3x2.CreateTranslation(-part.Left, -part.Top) * at, Shade(SKColors.White), false, overlay);
    }

    void Image(Picture picture, SKRect? part, in Matrix3x2 at, SKColor colour, bool glows, SKColor wash)
    {
        var whole = at * place;
        var bounds = Commands.BoundsOf(picture.HasRim ? SKRect.Inflate(picture.DrawnArea, 1, 1) : picture.DrawnArea, whole);
        if (colour.Alpha == 0 || bounds.IsEmpty) return;
        if (SizeOf(picture, ScaleOf(whole)) is not { } stored) return;
        // Half a stored pixel into the clear rim: there the picture has faded out, as if its edge were smoothed.
        float density = stored.Density, rim = picture.HasRim ? .5f / density : 0;
        var target = SKRect.Inflate(picture.DrawnArea, rim, rim);
        if (part is { } shown) target.Intersect(shown);
        float left = stored.Source.Left - picture.DrawnArea.Left * density, top = stored.Source.Top - picture.DrawnArea.Top * density;
        bool isPlain = part == null && (picture.HasRim || picture.IsLarge && IsUpright(whole));
        Commands.Add(new()
        {
            Parameters = new()
            {
                Kind = isPlain ? DrawCommandKind.Picture : DrawCommandKind.SmoothedPicture, Blend = glows ? SKBlendMode.Plus : SKBlendMode.SrcOver,
                ContentNumber = Numbered(ref stored.Page.Number), Transform = whole, Target = target, Colour = colour, Overlay = wash.Alpha == 0 ? default : wash,
                Source = new(left + target.Left * density, top + target.Top * density, left + target.Right * density, top + target.Bottom * density),
            },
            Bounds = bounds, Page = stored.Page,
        });
    }

    /// <summary>What is painted until <see cref="EndWithin"/> shows only within an oval with a soft edge. Costs a layer.</summary>
    public void BeginWithin(SKRect oval)
    {
        BeginClip(oval);
        BeginLayer(1);
    }

    public void EndWithin(SKRect oval)
    {
        var at = Matrix3x2.CreateScale(oval.Width / 2, oval.Height / 2) * Matrix3x2.CreateTranslation(oval.MidX, oval.MidY);
        Add(new() { Kind = DrawCommandKind.SoftOval, Transform = at * place, Colour = SKColors.White }, new(-1, -1, 1, 1));
        End();
        End();
    }

    /// <summary>Fills an area with a panel, button or ribbon: its ends keep their shape.</summary>
    public void Stretched(Picture picture, SKRect area, SKColor tint)
    {
        if (picture.Stretch is not { } stretch)
            throw new InvalidOperationException($"'{picture.Name}' does not stretch: name its fixed ends in content/pictures/stretch.txt.");
        float scale = stretch.ScaleFor(area.Height);
        var around = stretch.Around(area, picture, scale);
        if (Commands.BoundsOf(around, place) is not { IsEmpty: false } bounds) return;
        if (SizeOf(picture, scale * ScaleOf(place)) is not { } stored) return;

        // In stored pixels, where the fixed ends are as large as on the page.
        float large = stored.Density / scale;
        Commands.Add(new()
        {
            Parameters = new()
            {
                Kind = DrawCommandKind.Stretched, Blend = SKBlendMode.SrcOver, ContentNumber = Numbered(ref stored.Page.Number), Width = stored.Density,
                Transform = Matrix3x2.CreateScale(scale / stored.Density) * place, Colour = Shade(tint), Source = stored.Source,
                Target = new(around.Left * large, around.Top * large, around.Right * large, around.Bottom * large),
            },
            Bounds = bounds, Page = stored.Page, Content = picture,
        });
    }

    /// <summary>Null: left out of this frame.</summary>
    StoredPicture? SizeOf(Picture picture, float scale)
    {
        float most = Pictures.MaxDensity(Commands.View.Height);
        var best = picture.SizeFor(IsHalfResolution && Commands.IsInWorld ? scale / 2 : scale, most);
        if (!AvoidsWaiting || best.Page.IsRead) return best;
        var there = picture.ReadySizeFor(best, scale, most);
        return MaySkipPictures && there.Page.IsBeingRead ? null : there;
    }

    /// <summary>Draws words; with an edge only their outline, that wide on each side.</summary>
    internal void Words(TextLayout words, Vector2 corner, float scale, SKColor colour, float edge = 0)
    {
        var form = new DrawParameters
        {
            Kind = DrawCommandKind.Text, Transform = Matrix3x2.CreateScale(scale) * Matrix3x2.CreateTranslation(corner) * place, Width = edge * 2 / scale,
        };
        for (int i = 0; i < words.Blobs.Length; i++)
        {
            var (blob, own, area) = words.Blobs[i];
            (form.ContentNumber, form.Colour) = (Hashes.Mix(Numbered(ref words.Number) << 20, (ulong)i), Shade(edge > 0 ? colour : own ?? colour));
            Add(form, SKRect.Inflate(area, edge / scale, edge / scale), blob);
        }
    }

    /// <summary>A plain area with round corners. What has light and depth is a picture.</summary>
    public void Area(SKRect area, SKColor colour, float round = 0) =>
        Add(new() { Kind = DrawCommandKind.Area, Transform = place, Target = area, Colour = Shade(colour), Width = round }, area);

    /// <summary>Multiplies what lies below with a colour, as a light does: dark stays dark. Fading takes it toward white.</summary>
    public void MultiplyColour(SKRect area, SKColor colour)
    {
        var shaded = Shade(colour);
        byte Faded(byte channel) => (byte)(255 - (255 - channel) * shaded.Alpha / 255);
        var light = new SKColor(Faded(shaded.Red), Faded(shaded.Green), Faded(shaded.Blue));
        Add(new() { Kind = DrawCommandKind.Area, Blend = SKBlendMode.Modulate, Transform = place, Target = area, Colour = light }, area);
    }

    public void Line(Shape around, SKColor colour, float width) =>
        Add(new() { Kind = DrawCommandKind.Line, ContentNumber = Numbered(ref around.Number), Transform = place, Colour = Shade(colour), Width = width },
            SKRect.Inflate(around.Bounds, width / 2, width / 2), around);

    /// <summary>Covers the whole view but for the holes.</summary>
    public void CoverView(SKColor colour, List<(SKRect Area, float Round)> holes)
    {
        foreach (var (area, round) in holes) Commands.Holes.Add((null, ToWorld(area), round * ScaleOf(place)));
        Veil(colour, holes.Count);
    }

    /// <summary>Covers the whole view but for what lies within the shapes.</summary>
    public void CoverView(SKColor colour, IReadOnlyList<Shape> holes)
    {
        for (int i = 0; i < holes.Count; i++) Commands.Holes.Add((holes[i], ToWorld(holes[i].Bounds), 0));
        Veil(colour, holes.Count);
    }

    /// <summary>Without holes it is the same wherever the view is.</summary>
    void Veil(SKColor colour, int holes)
    {
        var form = new DrawParameters { Kind = DrawCommandKind.Overlay, Colour = Shade(colour), Transform = holes > 0 ? place : Matrix3x2.Identity };
        int first = Commands.Holes.Count - holes;
        for (int i = first; i < Commands.Holes.Count; i++)
        {
            var (shape, area, round) = Commands.Holes[i];
            form.ContentNumber = Hashes.Of(Hashes.Of(Hashes.Mix(form.ContentNumber, shape == null ? 0 : Numbered(ref shape.Number)), area), round);
        }
        if (form.Colour.Alpha > 0) Commands.Add(new() { Parameters = form, Bounds = Commands.ClipBounds, FirstHole = first, Count = holes });
    }

    /// <summary>Until <see cref="End"/> nothing shows outside. PERF: an upright cut lies on whole pixels, and costs nothing there.</summary>
    internal void BeginClip(SKRect area)
    {
        var form = new DrawParameters { Kind = DrawCommandKind.Clip, Transform = place, Target = area };
        if (IsUpright(place)) (form.Transform, form.Target) = (Matrix3x2.Identity, Whole(ToWorld(area)));
        Commands.BeginGroup(form, Commands.BoundsOf(form.Target, form.Transform));
    }

    /// <summary>What comes until <see cref="End"/> fades as one picture.</summary>
    internal void BeginLayer(float withAlpha) =>
        Commands.BeginGroup(new() { Kind = DrawCommandKind.Layer, Transform = Matrix3x2.Identity, Colour = SKColors.White.WithAlpha(ToByte(withAlpha)) }, Commands.ClipBounds);

    internal void End() => Commands.EndGroup();

    void Add(in DrawParameters form, in SKRect area, object? thing = null)
    {
        if (form.Colour.Alpha > 0) Commands.Add(new() { Parameters = form, Bounds = Commands.BoundsOf(area, form.Transform), Content = thing });
    }

    /// <summary>Pages, words and shapes never change: a number given once stands for them.</summary>
    ulong Numbered(ref ulong number) => number != 0 ? number : number = ++numbered;

    SKRect ToWorld(SKRect area) => CommandRenderer.ToSkia(place).MapRect(area);

    static SKRect Whole(SKRect area) =>
        new(MathF.Floor(area.Left + .5f), MathF.Floor(area.Top + .5f), MathF.Floor(area.Right + .5f), MathF.Floor(area.Bottom + .5f));

    /// <summary>Under a camera that looks down at an angle, what faces it is upright but for rounding.</summary>
    static bool IsUpright(in Matrix3x2 m) => Math.Abs(m.M12) + Math.Abs(m.M21) < 1e-5f;

    static float ScaleOf(in Matrix3x2 m) => MathF.Sqrt(Math.Abs(m.GetDeterminant()));

    SKColor Shade(SKColor colour, float share = 1) =>
        Multiply(colour, tint).WithAlpha(ToByte(alpha * share * tint.Alpha * colour.Alpha / (255 * 255f)));

    static SKColor Multiply(SKColor a, SKColor b) =>
        a == SKColors.White ? b : b == SKColors.White ? a
        : new((byte)(a.Red * b.Red / 255), (byte)(a.Green * b.Green / 255), (byte)(a.Blue * b.Blue / 255), (byte)(a.Alpha * b.Alpha / 255));

    static byte ToByte(float share) => (byte)Math.Clamp(share * 255 + .5f, 0, 255);
}
