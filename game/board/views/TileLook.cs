using System.Numerics;
using SkiaSharp;
using Wemble.Host;

namespace Wemble.Board;

/// <summary>A tile's face, with the mark of the special that its group would leave.</summary>
sealed class TileLook(SolidColor tile) : Seen
{
    protected override void Paint(Painter p)
    {
        if (tile.MatchType == MatchType.None) return;
        var pictures = Run.Get<TilePictures>();
        Paint(p, pictures.FaceOf(tile.MatchType));
        if (pictures.MarkOf(tile.Mark) is { } mark) Paint(p, mark);
    }

    static void Paint(Painter p, Picture picture) => p.Picture(picture, Matrix3x2.CreateTranslation(-picture.Width / 2, -picture.Height / 2), SKColors.White);
}

/// <summary>PERF: a board has more than a hundred tiles; none of them looks for its pictures by name.</summary>
sealed class TilePictures(Run run)
{
    readonly Picture[] faces = [.. Enumerable.Range(0, 6).Select(colour => run.Get<Pictures>().Of($"tile-{((MatchType)colour).Word()}"))];
    readonly Picture rocket = run.Get<Pictures>().Of("mark-rocket"), bomb = run.Get<Pictures>().Of("mark-bomb"), pinwheel = run.Get<Pictures>().Of("mark-pinwheel");

    public Picture FaceOf(MatchType colour) => faces[(int)colour];

    public Picture? MarkOf(ItemType special) => special switch
    {
        ItemType.Rocket => rocket,
        ItemType.Bomb => bomb,
        ItemType.DiscoBall => pinwheel,
        _ => null,
    };
}
