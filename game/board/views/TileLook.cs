using System.Numerics;
using SkiaSharp;

namespace Wemble.Board;

/// <summary>Draws a coloured tile, with the special that its group would turn into, and with an event's currency in the corner.</summary>
sealed class TileLook(SolidColor tile) : Drawable
{
    const float TagPixels = 46;

    /// <summary>
    /// Where the currency is drawn, from the tile's centre: near the upper left corner, because the special is at the lower right.
    /// </summary>
    public static readonly Vector3 TagOffset = new(-.24f, .24f, 0);

    protected override void Paint(Painter p)
    {
        if (tile.MatchType == MatchType.None) return;
        var pictures = Run.Get<TilePictures>();
        PaintCentred(p, pictures.FaceOf(tile.MatchType));
        var mark = pictures.MarkOf(tile.GroupSpecial);
        if (mark != null) PaintCentred(p, mark);
        if (tile.CurrencyTag == null) return;
        PaintCentred(p, pictures.TagBackground);
        PaintTag(p, tile.CurrencyTag);
    }

    static void PaintTag(Painter p, Picture tag)
    {
        float scale = TagPixels / MathF.Max(tag.Width, tag.Height);
        var position = new Vector2(TagOffset.X, -TagOffset.Y) * CellOutline.CellPixels;
        var matrix = Matrix3x2.CreateTranslation(-tag.Width / 2, -tag.Height / 2)
            * Matrix3x2.CreateScale(scale)
            * Matrix3x2.CreateTranslation(position);
        p.DrawPicture(tag, matrix, SKColors.White);
    }

    static void PaintCentred(Painter p, Picture picture) =>
        p.DrawPicture(picture, Matrix3x2.CreateTranslation(-picture.Width / 2, -picture.Height / 2), SKColors.White);
}

/// <summary>
/// The pictures of all tiles. PERF: a board has more than a hundred tiles, so they don't search for their pictures by name.
/// </summary>
sealed class TilePictures(Run run)
{
    readonly Picture[] faces =
        [.. Enumerable.Range(0, 6).Select(colour => run.Get<Pictures>().Of($"tile-{((MatchType)colour).ColourName()}"))];
    readonly Picture rocket = run.Get<Pictures>().Of("mark-rocket");
    readonly Picture bomb = run.Get<Pictures>().Of("mark-bomb");
    readonly Picture pinwheel = run.Get<Pictures>().Of("mark-pinwheel");

    public Picture TagBackground { get; } = run.Get<Pictures>().Of("mark-tag");

    public Picture FaceOf(MatchType colour) => faces[(int)colour];

    public Picture? MarkOf(ItemType special) => special switch
    {
        ItemType.Rocket => rocket,
        ItemType.Bomb => bomb,
        ItemType.DiscoBall => pinwheel,
        _ => null,
    };
}
