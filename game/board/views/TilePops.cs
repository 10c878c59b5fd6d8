using System.Numerics;
using SkiaSharp;

namespace Wemble.Board;

/// <summary>Cleared tiles swell and are gone, those of a group one after the other from the tapped one. PERF: they are but numbers until painted.</summary>
sealed class TilePops(Grid grid) : Drawable
{
    const double Seconds = .14, SecondsAStep = .022;
    readonly List<(Vector2 Place, MatchType Colour, double Start)> pops = [];

    protected override void Created() => Order = 90;

    public void Add(SolidColor tile)
    {
        var place = tile.Object.Position;
        double steps = grid is { CurrentState: GridState.Match, LastCellClicked: { } from } ? Vector3.Distance(from.Position, place) : 0;
        pops.RemoveAll(pop => Clock.Time > pop.Start + Seconds);
        pops.Add((new Vector2(place.X, -place.Y) * CellOutline.CellPixels, tile.MatchType, Clock.Time + Math.Min(steps, 5) * SecondsAStep));
    }

    static float SizeAt(float done) => done switch
    {
        < 0 => 1,
        < .35f => 1 + done * .35f,
        _ => 1.12f * (1 - (done - .35f) * (done - .35f) / (.65f * .65f)),
    };

    protected override void Paint(Painter p)
    {
        foreach (var (place, colour, start) in pops)
        {
            float done = (float)((Clock.Time - start) / Seconds);
            if (done > 1) continue;
            var face = Run.Get<TilePictures>().FaceOf(colour);
            var at = Matrix3x2.CreateTranslation(-face.Anchor) * Matrix3x2.CreateScale(SizeAt(done)) * Matrix3x2.CreateTranslation(place);
            float flash = Math.Clamp(1 - Math.Abs(done - .3f) * 3, 0, 1);
            p.Picture(face, at, SKColors.White, overlay: SKColors.White.WithAlpha((byte)(flash * 120)));
        }
    }
}
