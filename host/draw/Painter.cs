using System.Numerics;
using SkiaSharp;

namespace Wemble.Host;

/// <summary>
/// Game code draws only with this class. It doesn't draw at once, but records <see cref="DrawCommands"/>, so that parts of the frame that
/// haven't changed needn't be drawn again.
/// </summary>
public sealed class Painter
{
    /// <summary>Positions are rounded to these steps. Otherwise things that stand still would tremble because of rounding errors.</summary>
    const float StepsPerPixel = 64;

    const ulong MaxPartsOfText = 1 << 20;

    /// <summary>From pixels around the current object to pixels of the screen.</summary>
    Matrix3x2 objectTransform;
    float objectAlpha;
    SKColor objectTint;
    ulong lastContentNumber;

    internal DrawCommands Commands { get; } = new();

    /// <summary>Whether the world will be drawn at half its resolution, so that smaller pictures suffice.</summary>
    internal bool IsHalfResolution { get; set; }

    /// <summary>
    /// Whether a frame may wait until a picture is read. Otherwise another size of the picture is drawn meanwhile, if one is ready.
    /// </summary>
    internal bool MayWaitForPictures { get; set; } = true;

    /// <summary>
    /// Whether pictures that aren't read yet may be left out for a few frames. True inside a dialog that is fading in, where nobody notices
    /// it.
    /// </summary>
    internal bool MaySkipPictures { get; set; }

    /// <summary>Called before an object or group is drawn. What follows is drawn relative to it, with this alpha and tint.</summary>
    internal void SetTransformAndColour(in Matrix3x2 transform, float alpha, SKColor tint)
    {
        objectTransform = transform;
        objectTransform.Translation = Vector2.Round(transform.Translation * StepsPerPixel) / StepsPerPixel;
        objectAlpha = alpha;
        objectTint = tint;
    }

    /// <summary>Draws a picture. Its upper left corner lies at the origin of <paramref name="transform"/>.</summary>
    /// <param name="transform">From the picture's pixels to pixels around the object.</param>
    /// <param name="tint">The picture's colours are multiplied with it.</param>
    /// <param name="glows">Whether the picture brightens what lies behind it, instead of covering it.</param>
    /// <param name="overlay">A colour that covers the picture, as strongly as its alpha says. Used for a white flash, for example.</param>
    public void DrawPicture(
        Picture picture, in Matrix3x2 transform, SKColor tint, float alpha = 1, bool glows = false, SKColor overlay = default) =>
        AddPicture(picture, part: null, transform, FinalColour(tint, alpha), glows, overlay);

    /// <summary>Draws a part of a picture. The upper left corner of the part lies at the origin of <paramref name="transform"/>.</summary>
    /// <param name="part">In the picture's pixels.</param>
    public void DrawPart(Picture picture, SKRect part, in Matrix3x2 transform, SKColor overlay = default)
    {
        if (!part.IntersectsWith(picture.DrawnArea)) return;
        var partTransform = Matrix3x2.CreateTranslation(-part.Left, -part.Top) * transform;
        AddPicture(picture, part, partTransform, FinalColour(SKColors.White), glows: false, overlay);
    }

    void AddPicture(Picture picture, SKRect? part, in Matrix3x2 transform, SKColor colour, bool glows, SKColor overlay)
    {
        var toScreen = transform * objectTransform;
        var bounds = Commands.BoundsOf(picture.HasRim ? SKRect.Inflate(picture.DrawnArea, 1, 1) : picture.DrawnArea, toScreen);
        if (colour.Alpha == 0 || bounds.IsEmpty) return;
        var stored = ChooseSize(picture, ScaleOf(toScreen));
        if (stored == null) return;

        // If there are transparent pixels around the picture, half a pixel of them is drawn too. This makes the edge smooth.
        float density = stored.Density;
        float rim = picture.HasRim ? .5f / density : 0;
        var target = SKRect.Inflate(picture.DrawnArea, rim, rim);
        if (part != null) target.Intersect(part.Value);

        // Where the picture's own origin lies on the page.
        float originX = stored.Source.Left - picture.DrawnArea.Left * density;
        float originY = stored.Source.Top - picture.DrawnArea.Top * density;

        bool needsNoSmoothing = part == null && (picture.HasRim || IsUpright(toScreen));
        Commands.Add(new()
        {
            Parameters = new()
            {
                Kind = needsNoSmoothing ? DrawCommandKind.Picture : DrawCommandKind.SmoothedPicture,
                Blend = glows ? SKBlendMode.Plus : SKBlendMode.SrcOver,
                ContentNumber = EnsureNumber(ref stored.Page.Number),
                Transform = toScreen,
                Target = target,
                Colour = colour,
                PictureOverlay = overlay.Alpha == 0 ? default : overlay,
                Source = new(
                    originX + target.Left * density, originY + target.Top * density,
                    originX + target.Right * density, originY + target.Bottom * density),
            },
            Bounds = bounds,
            Page = stored.Page,
        });
    }

    /// <summary>
    /// Whatever is drawn from here to <see cref="EndSoftOval"/> is visible only inside an oval with a soft edge. This needs an additional
    /// layer in memory.
    /// </summary>
    public void BeginSoftOval(SKRect oval)
    {
        BeginClip(oval);
        BeginLayer(1);
    }

    /// <summary>Cuts everything that was drawn since <see cref="BeginSoftOval"/> to an oval with a soft edge.</summary>
    /// <param name="oval">The oval that was given to <see cref="BeginSoftOval"/>.</param>
    public void EndSoftOval(SKRect oval)
    {
        var fromUnitCircle = Matrix3x2.CreateScale(oval.Width / 2, oval.Height / 2) * Matrix3x2.CreateTranslation(oval.MidX, oval.MidY);
        var parameters = new DrawParameters
        {
            Kind = DrawCommandKind.EraseOutsideOval, Transform = fromUnitCircle * objectTransform, Colour = SKColors.White,
        };
        var boundsOfUnitCircle = new SKRect(-1, -1, 1, 1);
        Add(parameters, boundsOfUnitCircle);
        End();  // the layer
        End();  // the clip
    }

    /// <summary>Fills an area with a panel, button or ribbon. The ends of the picture keep their shape.</summary>
    public void DrawStretched(Picture picture, SKRect area, SKColor tint)
    {
        var stretch = picture.Stretch
            ?? throw new InvalidOperationException(
                $"'{picture.Name}' does not stretch: name its fixed ends in content/pictures/stretch.txt.");
        float endsScale = stretch.EndsScaleFor(area.Height);
        var wholeArea = stretch.WholeArea(area, picture, endsScale);
        var bounds = Commands.BoundsOf(wholeArea, objectTransform);
        if (bounds.IsEmpty) return;
        var stored = ChooseSize(picture, endsScale * ScaleOf(objectTransform));
        if (stored == null) return;

        // The renderer draws the fixed ends as large as they are stored. So the target is given in stored pixels, and the transform scales
        // all of it to the wanted size.
        float toStoredPixels = stored.Density / endsScale;
        Commands.Add(new()
        {
            Parameters = new()
            {
                Kind = DrawCommandKind.Stretched,
                Blend = SKBlendMode.SrcOver,
                ContentNumber = EnsureNumber(ref stored.Page.Number),
                Density = stored.Density,  // tells the renderer which stored size it stretches
                Transform = Matrix3x2.CreateScale(endsScale / stored.Density) * objectTransform,
                Colour = FinalColour(tint),
                Source = stored.Source,
                Target = new(
                    wholeArea.Left * toStoredPixels, wholeArea.Top * toStoredPixels,
                    wholeArea.Right * toStoredPixels, wholeArea.Bottom * toStoredPixels),
            },
            Bounds = bounds,
            Page = stored.Page,
            Content = picture,
        });
    }

    /// <summary>Chooses which stored size of a picture is drawn. Returns null if the picture is left out of this frame.</summary>
    StoredPicture? ChooseSize(Picture picture, float scale)
    {
        float maxDensity = Pictures.MaxDensity(Commands.View.Height);
        var best = picture.SizeFor(IsHalfResolution && Commands.IsInWorld ? scale / 2 : scale, maxDensity);
        if (MayWaitForPictures || best.Page.IsRead) return best;
        var ready = picture.ReadySizeFor(best, scale, maxDensity);
        return MaySkipPictures && ready.Page.IsBeingRead ? null : ready;
    }

    /// <summary>Draws a text, or its outline.</summary>
    /// <param name="corner">The upper left corner.</param>
    /// <param name="edgeWidth">If it isn't 0, only an outline of this width is drawn around the letters.</param>
    internal void DrawText(TextLayout text, Vector2 corner, float scale, SKColor colour, float edgeWidth = 0)
    {
        float unscaledEdge = edgeWidth / scale;  // the transform scales it with the text
        var parameters = new DrawParameters
        {
            Kind = DrawCommandKind.Text,
            Transform = Matrix3x2.CreateScale(scale) * Matrix3x2.CreateTranslation(corner) * objectTransform,
            Width = unscaledEdge * 2,  // half of the line lies inside the letters
        };

        // To find out whether a part of a text has changed, the repainter compares its number instead of its letters.
        ulong numberOfFirstPart = EnsureNumber(ref text.Number) * MaxPartsOfText;
        for (int i = 0; i < text.Blobs.Length; i++)
        {
            var (blob, ownColour, area) = text.Blobs[i];
            parameters.ContentNumber = numberOfFirstPart + (ulong)i;
            var partColour = edgeWidth > 0 ? colour : ownColour ?? colour;  // the outline has the same colour around all parts
            var finalColour = FinalColour(partColour);
            if (finalColour.Alpha == 0) continue;

            // Joined letters overlap, and where they do, a half transparent text would be less transparent. So all letters fade as one.
            bool isTransparent = finalColour.Alpha < 255;
            if (isTransparent) BeginLayer(finalColour.Alpha / 255f);
            parameters.Colour = finalColour.WithAlpha(255);
            Add(parameters, SKRect.Inflate(area, unscaledEdge, unscaledEdge), blob);
            if (isTransparent) End();
        }
    }

    /// <summary>Fills a rectangle with one colour.</summary>
    public void FillArea(SKRect area, SKColor colour, float cornerRadius = 0)
    {
        var parameters = new DrawParameters
        {
            Kind = DrawCommandKind.Area,
            Transform = objectTransform,
            Target = area,
            Colour = FinalColour(colour),
            CornerRadius = cornerRadius,
        };
        Add(parameters, area);
    }

    /// <summary>
    /// Multiplies everything behind a rectangle with a colour, like coloured light. The lower the alpha, the closer the colour is to white,
    /// which changes nothing.
    /// </summary>
    public void MultiplyColour(SKRect area, SKColor colour)
    {
        var shaded = FinalColour(colour);
        byte TowardWhite(byte channel) => (byte)(255 - (255 - channel) * shaded.Alpha / 255);
        var light = new SKColor(TowardWhite(shaded.Red), TowardWhite(shaded.Green), TowardWhite(shaded.Blue));
        var parameters = new DrawParameters
        {
            Kind = DrawCommandKind.Area, Blend = SKBlendMode.Modulate, Transform = objectTransform, Target = area, Colour = light,
        };
        Add(parameters, area);
    }

    /// <summary>Draws the outline of a shape.</summary>
    public void DrawOutline(Shape shape, SKColor colour, float width)
    {
        var parameters = new DrawParameters
        {
            Kind = DrawCommandKind.Line,
            ContentNumber = EnsureNumber(ref shape.Number),
            Transform = objectTransform,
            Colour = FinalColour(colour),
            Width = width,
        };
        Add(parameters, SKRect.Inflate(shape.Bounds, width / 2, width / 2), shape);
    }

    /// <summary>Covers the whole view with a colour, except for some rectangles.</summary>
    public void CoverView(SKColor colour, List<(SKRect Area, float CornerRadius)> holes)
    {
        foreach (var (area, cornerRadius) in holes) Commands.Holes.Add((null, ToScreen(area), cornerRadius * ScaleOf(objectTransform)));
        AddOverlay(colour, holes.Count);
    }

    /// <summary>Covers the whole view with a colour, except for what lies inside some shapes.</summary>
    public void CoverView(SKColor colour, IReadOnlyList<Shape> holes)
    {
        for (int i = 0; i < holes.Count; i++) Commands.Holes.Add((holes[i], ToScreen(holes[i].Bounds), 0));
        AddOverlay(colour, holes.Count);
    }

    /// <summary>Covers the whole view with a colour, except for the holes.</summary>
    /// <param name="holeCount">How many of the last <see cref="DrawCommands.Holes"/> belong to this overlay.</param>
    void AddOverlay(SKColor colour, int holeCount)
    {
        var parameters = new DrawParameters
        {
            Kind = DrawCommandKind.Overlay,
            Colour = FinalColour(colour),
            // PERF: without holes, the overlay looks the same wherever its object is. So it gets a constant transform, and isn't drawn
            // again when the object moves.
            Transform = holeCount > 0 ? objectTransform : Matrix3x2.Identity,
        };
        if (parameters.Colour.Alpha == 0) return;

        int firstHole = Commands.Holes.Count - holeCount;
        ulong hashOfHoles = 0;
        for (int i = firstHole; i < Commands.Holes.Count; i++)
        {
            var (shape, area, cornerRadius) = Commands.Holes[i];
            ulong shapeNumber = shape == null ? 0 : EnsureNumber(ref shape.Number);
            hashOfHoles = Hashes.Mix(hashOfHoles, shapeNumber);
            hashOfHoles = Hashes.Of(hashOfHoles, area);
            hashOfHoles = Hashes.Of(hashOfHoles, cornerRadius);
        }
        parameters.ContentNumber = hashOfHoles;  // the overlay is drawn again when this number changes
        Commands.Add(new() { Parameters = parameters, Bounds = Commands.ClipBounds, FirstHole = firstHole, Count = holeCount });
    }

    /// <summary>
    /// From here to <see cref="End"/>, nothing is visible outside the area. PERF: if the area isn't rotated, its edges are rounded to whole
    /// pixels, because such a clip costs nothing.
    /// </summary>
    internal void BeginClip(SKRect area)
    {
        var parameters = new DrawParameters { Kind = DrawCommandKind.Clip, Transform = objectTransform, Target = area };
        if (IsUpright(objectTransform))
        {
            parameters.Transform = Matrix3x2.Identity;
            parameters.Target = RoundToPixels(ToScreen(area));
        }
        Commands.BeginGroup(parameters, Commands.BoundsOf(parameters.Target, parameters.Transform));
    }

    /// <summary>Everything from here to <see cref="End"/> fades like a single picture.</summary>
    internal void BeginLayer(float alpha)
    {
        var parameters = new DrawParameters
        {
            Kind = DrawCommandKind.Layer, Transform = Matrix3x2.Identity, Colour = SKColors.White.WithAlpha(ToByte(alpha)),
        };
        Commands.BeginGroup(parameters, Commands.ClipBounds);
    }

    /// <summary>Ends the last clip or layer.</summary>
    internal void End() => Commands.EndGroup();

    void Add(in DrawParameters parameters, in SKRect area, object? content = null)
    {
        if (parameters.Colour.Alpha == 0) return;
        Commands.Add(new() { Parameters = parameters, Bounds = Commands.BoundsOf(area, parameters.Transform), Content = content });
    }

    /// <summary>
    /// Gives a page, text or shape its number at the first call. Its content never changes, so the number can stand for it in a hash.
    /// </summary>
    ulong EnsureNumber(ref ulong number)
    {
        if (number == 0) number = ++lastContentNumber;
        return number;
    }

    SKRect ToScreen(SKRect area) => CommandRenderer.ToSkia(objectTransform).MapRect(area);

    static SKRect RoundToPixels(SKRect area) =>
        new(MathF.Floor(area.Left + .5f), MathF.Floor(area.Top + .5f), MathF.Floor(area.Right + .5f), MathF.Floor(area.Bottom + .5f));

    /// <summary>Whether nothing is rotated. Rounding errors are tolerated, because an inclined camera causes them.</summary>
    static bool IsUpright(in Matrix3x2 m) => Math.Abs(m.M12) + Math.Abs(m.M21) < 1e-5f;

    static float ScaleOf(in Matrix3x2 m) => MathF.Sqrt(Math.Abs(m.GetDeterminant()));

    /// <summary>Applies the tint and alpha of the current object to a colour.</summary>
    SKColor FinalColour(SKColor colour, float alpha = 1) =>
        Multiply(colour, objectTint).WithAlpha(ToByte(objectAlpha * alpha * objectTint.Alpha * colour.Alpha / (255 * 255f)));

    static SKColor Multiply(SKColor a, SKColor b)
    {
        if (a == SKColors.White) return b;
        if (b == SKColors.White) return a;
        return new(Channel(a.Red, b.Red), Channel(a.Green, b.Green), Channel(a.Blue, b.Blue), Channel(a.Alpha, b.Alpha));

        static byte Channel(byte a, byte b) => (byte)(a * b / 255);
    }

    static byte ToByte(float share) => (byte)Math.Clamp(share * 255 + .5f, 0, 255);
}
