/*
 * Checks the camera's conversion between world positions and screen pixels, first straight on and
 * in both directions, then for a turned and tilted view. The expected numbers follow from Size,
 * which is half the height of the view in world units.
 */
using System.Numerics;

namespace Wemble.Tests.Host.Draw;

public class CameraTests
{
    [Fact]
    public void PixelsAndWorldMatchInBothDirections()
    {
        using var run = new Run(new() { Strict = true });
        var camera = new SceneObject("camera", run.Root) { Position = new(2, 1, -10) }.Add(new Camera { Size = 5 });
        Assert.Equal(new Vector2(960, 540), camera.ToPixel(new(2, 1, 0)));
        // 1080 pixels show 10 units, so one unit is 108 pixels. Pixel rows count downwards, so one
        // unit up gives 540 - 108 = 432.
        Assert.Equal(new Vector2(1068, 432), camera.ToPixel(new(3, 2, 0)));
        Assert.Equal(new Vector3(3, 2, -10), camera.ToWorld(new(1068, 432)));
        run.Get<Screen>().Resize(new(1080, 1080));
        Assert.Equal(7, camera.ToWorld(new(1080, 540)).X, .001f);
    }

    [Fact]
    public void TheMapIsSeenFromAboveAtAnAngle()
    {
        using var run = new Run(new() { Strict = true });
        var camera = new SceneObject("camera", run.Root)
        {
            Position = new(-120, 99, -120),
            Rotation = Quaternion.CreateFromYawPitchRoll(MathF.PI / 4, MathF.PI / 6, 0),
        }.Add(new Camera { Size = 5.4f });
        // Subtracting the pixel of the origin removes the camera's position. At 100 pixels per
        // unit, a step east gives 100 * cos 45° = 70.71 across and 100 * sin 45° * sin 30° = 35.36
        // up.
        var east = camera.ToPixel(new(1, 0, 0)) - camera.ToPixel(Vector3.Zero);
        Assert.Equal(70.71f, east.X, .01f);
        Assert.Equal(-35.36f, east.Y, .01f);
        Assert.Equal(-86.6f, (camera.ToPixel(new(0, 1, 0)) - camera.ToPixel(Vector3.Zero)).Y, .01f);
    }
}
