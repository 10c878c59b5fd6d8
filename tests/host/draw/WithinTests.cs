/*
 * Checks that a soft oval limits what is painted between its begin and end. A Spot fills the left
 * half of its area within such an oval, and three pixels of one picture tell the oval's limit from
 * the fill's own edge.
 */
using SkiaSharp;

namespace Wemble.Tests.Host.Draw;

public class WithinTests
{
    sealed class Spot : Drawable
    {
        protected internal override void Paint(Painter p)
        {
            var oval = new SKRect(-80, -40, 80, 40);
            // The fill must lie between this call and EndSoftOval, which gets the same oval.
            p.BeginSoftOval(oval);
            p.FillArea(new(-100, -50, 0, 50), SKColors.Lime);
            p.EndSoftOval(oval);
        }
    }

    [Fact]
    public void SoftOvalLimitsWhatIsPainted()
    {
        using var run = new Run(new() { Strict = true });
        run.Get<Screen>().Resize(new(200, 100));
        new SceneObject("camera", run.Root) { Position = new(0, 0, -10) }.Add(new Camera { Size = 50 / 128f });
        new SceneObject("spot", run.Root).Add(new Spot());
        run.Step();
        using var shot = SKBitmap.Decode(run.TakePicture());
        // The first pixel is inside both oval and fill. The second is 76 left and 36 up from the
        // middle: within the oval's rectangle but outside its curve, as .90 + .81 exceeds 1. The
        // third is inside the oval, but the fill ends at x 0.
        Assert.Equal([SKColors.Lime, SKColors.Black, SKColors.Black],
            [shot.GetPixel(90, 50), shot.GetPixel(24, 14), shot.GetPixel(110, 50)]);
    }
}
