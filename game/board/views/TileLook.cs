using System.Numerics;
using SkiaSharp;

namespace Wemble.Board;

/// <summary>A tile's face, with the mark of the special that its group would leave, and an event's piece in the corner.</summary>
sealed class TileLook(SolidColor tile) : Drawable
{
    const float TagPixels = 46;

    /// <summary>The upper left corner: marks stand at the lower right.</summary>
    public static readonly Vector3 TagOffset = new(-.24f, .24f, 0);

    protected override void Paint(Painter p)
    {
        if (tile.MatchType == MatchType.None) return;
        var pictures = Run.Get<TilePictures>();
        Paint(p, pictures.FaceOf(tile.MatchType));
        if (pictures.MarkOf(tile.Mark) is { } mark) Paint(p, mark);
        if (tile.CurrencyTag is not { } tag) return;
        Paint(p, pictures.TagBadge);
        PaintTag(p, tag);
    }

    static void PaintTag(Painter p, Picture tag)
    {
        float scale = TagPixels / MathF.Max(tag.Width, tag.Height);
        var place = new Vector2(TagOffset.X, -TagOffset.Y) * CellOutline.CellPixels;
        p.Picture(tag, Matrix3x2.CreateTranslation(-tag.Width / 2, -tag.Height / 2) * Matrix3x2.CreateScale(scale) * Matrix3x2.CreateTranslation(place), SKColors.White);
    }

    static void Paint(Painter p, Picture picture) => p.Picture(picture, Matrix3x2.CreateTranslation(-picture.Width / 2, -picture.Height / 2), SKColors.White);
}

/// <summary>PERF: a board has more than a hundred tiles; none of them looks for its pictures by name.</summary>
sealed class TilePictures(Run run)
{
    readonly Picture[] faces = [.. Enumerable.Range(0, 6).Select(colour => run.Get<Pictures>().Of($"tile-{((MatchType)colour).ColourName()}"))];
    readonly Picture rocket = run.Get<Pictures>().Of("mark-rocket"), bomb = run.Get<Pictures>().Of("mark-bomb"), pinwheel = run.Get<Pictures>().Of("mark-pinwheel");

    public Picture TagBadge { get; } = run.Get<Pictures>().Of("mark-tag");

    public Picture FaceOf(MatchType colour) => faces[(int)colour];

    public Picture? MarkOf(ItemType special) => special switch
    {
        ItemType.Rocket => rocket,
        ItemType.Bomb => bomb,
        ItemType.DiscoBall => pinwheel,
        _ => null,
    };
}
