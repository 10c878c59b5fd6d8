/*
 * Checks that an Uncovered picture is visible inside its ovals and nowhere else. One pixel left of
 * the middle and one right of it are compared with the bare ground while a single oval is added
 * and then moved.
 */
using SkiaSharp;
using Wemble.Host;

namespace Wemble.Tests.Host.Draw;

public class UncoveredTests
{
    [Fact]
    public void APictureShowsOnlyWhereItWasUncovered()
    {
        using var run = new Run(new() { Strict = true });
        run.Get<Screen>().Resize(new(200, 100));
        // 100 pixels show 100 / 128 units, so one unit is 128 pixels.
        new SceneObject("camera", run.Root) { Position = new(0, 0, -10) }.Add(new Camera { Size = 50 / 128f });
        var picture = run.Get<Pictures>().Of("level-noon");
        var garden = new SceneObject("garden", run.Root);
        var green = garden.Add(new Uncovered([picture]));
        SKColor At(int x, int y)
        {
            run.Step();
            using var shot = SKBitmap.Decode(run.TakePicture());
            return shot.GetPixel(x, y);
        }

        var ground = At(60, 50);
        Assert.Equal(ground, At(140, 50));
        // Around the middle at x 100, this oval spans the pixels 30 to 90, so it contains 60 but
        // not 140.
        green.Ovals.Add(new(-70, -30, -10, 30));
        Assert.NotEqual(ground, At(60, 50));
        Assert.Equal(ground, At(140, 50));
        // Replacing the entry must also cover the old place again, not just open the new one at
        // 110 to 170.
        green.Ovals[0] = new(10, -30, 70, 30);
        Assert.Equal(ground, At(60, 50));
        Assert.NotEqual(ground, At(140, 50));
    }
}
