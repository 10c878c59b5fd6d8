using SkiaSharp;

namespace Wemble.Host;

/// <summary>The plain background of a part: one colour, with rounded corners.</summary>
public sealed class Plate : Drawable
{
    PartLayout? layout;

    public SKColor Colour { get; set; }
    public float CornerRadius { get; set; }

    protected internal override void Paint(Painter p)
    {
        layout ??= Object.Find<PartLayout>()!;
        var size = layout.Size;
        p.FillArea(SKRect.Create(-size.X / 2, -size.Y / 2, size.X, size.Y), Colour, CornerRadius);
    }
}
