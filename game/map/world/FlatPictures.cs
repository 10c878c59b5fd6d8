using System.Numerics;
using SkiaSharp;

namespace Wemble.Map;

/// <summary>Pictures that lie on the ground, around an object at tile (0, 0).</summary>
sealed class FlatPictures : Drawable
{
    readonly (Picture Picture, Matrix3x2 At, SKColor Haze)[] pictures;

    public FlatPictures(IEnumerable<FlatPicture> flats, int order, SKColor haze = default)
    {
        var all = Run.Current.Get<Pictures>();
        Order = order;
        pictures =
        [
            .. from flat in flats
               let picture = all.Of(flat.Picture)
               let at = Matrix3x2.CreateTranslation(-picture.Anchor) * Matrix3x2.CreateScale(flat.Scale) * Matrix3x2.CreateTranslation(flat.X, flat.Y)
               select (picture, at, flat.IsHazy ? haze : default),
        ];
    }

    /// <summary>They show only within this oval: green that spreads. Null: everywhere.</summary>
    public SKRect? Uncovered { get; set; }

    protected override void Paint(Painter p)
    {
        if (Uncovered is { } oval) p.BeginWithin(oval);
        foreach (var (picture, at, haze) in pictures) p.Picture(picture, at, SKColors.White, overlay: haze);
        if (Uncovered != null) p.EndWithin(Uncovered.Value);
    }
}
