using System.Numerics;
using SkiaSharp;

namespace Wemble.Map;

/// <summary>
/// Draws pictures that lie flat on the ground. Their places are counted from tile (0, 0), so the object must stand there.
/// </summary>
sealed class FlatPictures : Drawable
{
    readonly (Picture Picture, Matrix3x2 Transform)[] pictures;
    readonly SKColor overlay;

    /// <param name="overlay">A colour that covers the pictures. Its alpha says how strongly.</param>
    public FlatPictures(IEnumerable<FlatPicture> flatPictures, int order, SKColor overlay = default)
    {
        this.overlay = overlay;
        var allPictures = Run.Current.Get<Pictures>();
        Order = order;
        pictures =
        [
            .. from flat in flatPictures
               let picture = allPictures.Of(flat.Picture)
               let transform = Matrix3x2.CreateTranslation(-picture.Anchor)
                   * Matrix3x2.CreateScale(flat.Scale)
                   * Matrix3x2.CreateTranslation(flat.X, flat.Y)
               select (picture, transform),
        ];
    }

    /// <summary>
    /// If set, the pictures are visible only inside this oval. It grows while an area turns green. Null: they are visible everywhere.
    /// </summary>
    public SKRect? VisibleOval { get; set; }

    protected override void Paint(Painter p)
    {
        if (VisibleOval != null) p.BeginSoftOval(VisibleOval.Value);
        foreach (var (picture, transform) in pictures) p.DrawPicture(picture, transform, SKColors.White, overlay: overlay);
        if (VisibleOval != null) p.EndSoftOval(VisibleOval.Value);
    }
}
