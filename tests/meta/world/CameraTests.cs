using System.Numerics;
using Wemble.Map;
using Wemble.Meta;

namespace Wemble.Tests.Meta;

public class CameraTests
{
    static Wemble.Host.Camera Lens => TownScene.Camera.MapCamera;
    static MapCameraController View => TownScene.Camera;

    static void Drag(MapScene map, Vector2 from, Vector2 to, double rest)
    {
        var touch = map.Run.Get<Touch>();
        touch.Press(0, from);
        map.Run.Step();
        touch.Move(0, to);
        map.Run.Play(.05 + rest);
        touch.Release(0, to);
        map.Run.Step();
        map.Until("the camera rests", () => View.IsAtRest);
        map.Run.Step();
    }

    [Theory]
    [InlineData(60, 0, 0)]
    [InlineData(300, 0, 3)]
    [InlineData(300, 1.1, 0)]
    public void MapFollowsADragAndGlidesOnOnlyAfterASwipe(float pixels, double rest, float glide)
    {
        using var map = new MapScene();
        Vector2 from = new(900, 700), to = from - new Vector2(pixels, 0);
        var grabbed = Lens.ToWorld(from);
        Drag(map, from, to, rest);
        Assert.Equal(glide, Vector3.Distance(grabbed, Lens.ToWorld(to)), .01f);
    }

    [Fact]
    public void WheelZoomsTowardsThePointerAndTheViewIsKeptForTheNextVisit()
    {
        using var map = new MapScene();
        Assert.Equal(6.88f, Lens.Size);
        Vector2 pointer = new(1300, 700);
        var under = Lens.ToWorld(pointer);
        map.Hand.Wheel(pointer, 2);
        map.Run.Play(1);
        Assert.Equal(6.88f / 1.21f, Lens.Size, .001f);
        Assert.Equal(0, Vector3.Distance(under, Lens.ToWorld(pointer)), .01f);
        map.Hand.Wheel(pointer, 30);
        map.Hand.Hold(EditKey.D, .3);
        map.Run.Play(1);
        var left = View.Position;
        for (int visit = 0; visit < 3; visit++) map.Open();
        Assert.Equal(3.6f, Lens.Size);
        // The camera moves a little at each visit, but these movements must not add up.
        Assert.Equal(0, Vector3.Distance(left + new Vector3(.1f), View.Position), .001f);
    }

    [Fact]
    public void BlockedCameraIgnoresAllInputAndDialogsKeepTheKeysFromIt()
    {
        using var map = new MapScene();
        var before = View.Position;
        View.IncreaseBlockUserCanMoveCamera();
        Drag(map, new(900, 700), new(500, 500), 0);
        map.Hand.Wheel(new(900, 700), 3);
        map.Hand.Hold(EditKey.Left, .2);
        View.DecreaseBlockUserCanMoverCamera();
        MetaContainer.MetaHudPanel!.ShowSettingPopup();
        map.Hand.Hold(EditKey.Left, .2);
        map.Hand.Hold(EditKey.Plus, .2);
        Assert.Equal((before, 6.88f), (View.Position, Lens.Size));
    }

    [Theory]
    [InlineData(1920, 1080)]
    [InlineData(5120, 1080)]
    [InlineData(700, 1400)]
    public void UnpaintedGroundIsNeverVisible(int width, int height)
    {
        using var map = new MapScene();
        map.Run.Get<Screen>().Resize(new(width, height));
        View.SetSize(12, 0);
        int[] painted = MapScenery.Current.Painted[1];
        foreach (var (x, y) in new[] { (90, 0), (0, 90), (-90, 0), (0, -90) })
        {
            View.SetCameraCenter(MapSpace.ToWorld(x, y));
            Vector2 from = Lens.ToPixel(MapSpace.GroundAt(new(painted[0], painted[1]))),
                to = Lens.ToPixel(MapSpace.GroundAt(new(painted[2], painted[3])));
            Assert.True(from is { X: < .5f, Y: < .5f } && to.X > width - .5f && to.Y > height - .5f, $"{from} to {to}");
        }
    }
}
