using System.Numerics;
using SkiaSharp;

namespace Wemble.Board;

/// <summary>
/// Shows how cleared tiles swell and disappear. The tiles of a group do this one after another, beginning at the tapped cell. PERF: a
/// cleared tile is only an entry in a list here and needs no object.
/// </summary>
sealed class TilePops(Grid grid) : Drawable
{
    const double PopSeconds = .14, DelayPerCell = .022;
    const int MaxDelayCells = 5;
    readonly List<(Vector2 Position, MatchType Colour, double Start)> pops = [];

    protected override void Created() => Order = 90;

    /// <summary>Called when a tile is cleared. The further it is from the tapped cell, the later it disappears.</summary>
    public void Add(SolidColor tile)
    {
        var position = tile.Object.Position;
        bool isGroupTapped = grid.CurrentState == GridState.Match;  // otherwise something else clears the tile, such as a rocket
        var tappedCell = isGroupTapped ? grid.StartOfLastGroup : null;
        float cellsFromTap = tappedCell == null ? 0 : Vector3.Distance(tappedCell.Position, position);
        double start = Clock.Time + Math.Min(cellsFromTap, MaxDelayCells) * DelayPerCell;

        pops.RemoveAll(pop => Clock.Time > pop.Start + PopSeconds);
        var pixelPosition = new Vector2(position.X, -position.Y) * CellOutline.CellPixels;
        pops.Add((pixelPosition, tile.MatchType, start));
    }

    /// <summary>
    /// The tile waits at its normal size until its turn comes. Then it grows for a third of the time and shrinks to nothing.
    /// </summary>
    static float SizeAt(float progress) => progress switch
    {
        < 0 => 1,
        < .35f => 1 + progress * .35f,
        _ => 1.12f * (1 - (progress - .35f) * (progress - .35f) / (.65f * .65f)),
    };

    protected override void Paint(Painter p)
    {
        foreach (var (position, colour, start) in pops)
        {
            float progress = (float)((Clock.Time - start) / PopSeconds);
            if (progress > 1) continue;
            var face = Run.Get<TilePictures>().FaceOf(colour);
            var matrix = Matrix3x2.CreateTranslation(-face.Anchor)
                * Matrix3x2.CreateScale(SizeAt(progress))
                * Matrix3x2.CreateTranslation(position);

            // The tile becomes white while it grows, and gets its colour back while it shrinks.
            float flash = Math.Clamp(1 - Math.Abs(progress - .3f) * 3, 0, 1);
            p.DrawPicture(face, matrix, SKColors.White, overlay: SKColors.White.WithAlpha((byte)(flash * 120)));
        }
    }
}
