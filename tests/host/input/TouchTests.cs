/*
 * Checks which object gets a tap, a drag, a pinch or a key when several could. The constructor
 * sets up a view of one pixel per unit with its middle at (960, 540), and a Hand that acts on the
 * Run like a player. Button adds a tap area that writes its name into heard, so most tests act
 * with the hand and then compare that list.
 */
using System.Numerics;

namespace Wemble.Tests.Host.Input;

public class TouchTests
{
    readonly Run run = new(new() { Strict = true });
    readonly List<string> heard = [];
    readonly Hand hand;
    readonly SceneObject screen;

    public TouchTests()
    {
        hand = new(run);
        new SceneObject("camera", run.Root).Add(new Camera { Size = 540 });
        screen = new("screen", run.Root);
        screen.Add(new Block { PixelsPerUnit = 1, CoversMap = true });
    }

    TapArea Button(string name, float x = 0, SceneObject? under = null)
    {
        var o = new SceneObject(name, under ?? screen) { Position = new(x, 0, 0) };
        var area = o.Add<TapArea>();
        area.Tapped += () => heard.Add(name);
        return area;
    }

    [Fact]
    public void OnlyTheButtonInFrontIsTapped()
    {
        Button("back");
        Button("front", x: 60);
        // This is 30 pixels right of the middle, halfway between the centres at 0 and 60, where
        // the two buttons overlap. The later one lies in front.
        hand.TapAt(new(990, 540));
        hand.Tap("back");  // in the corner that the front button doesn't cover
        Assert.Equal(["front", "back"], heard);
    }

    [Fact]
    public void ShadeBlocksTapsExceptInItsHoles()
    {
        Button("play");
        var shade = new SceneObject("shade", screen).Add<Shade>();
        // The hand refuses to tap a button that something covers and throws, so a test can't tap
        // in vain without noticing.
        Assert.Contains("lies on top", Assert.Throws<InvalidOperationException>(() => hand.Tap("play")).Message);
        shade.Holes.Add((new(-20, -20, 20, 20), 5));
        hand.Tap("play");
        Assert.Equal(["play"], heard);
    }

    [Fact]
    public void DraggingDoesNotTap()
    {
        var world = new SceneObject("world", run.Root);
        var drag = run.Root.Child("camera")!.Add<DragArea>();
        var moved = Vector2.Zero;
        drag.Dragged += f => moved += f.Moved;
        // This button belongs to the map and is large enough to lie under every point of the drag,
        // so it would be heard if the drag counted as a tap too.
        Button("house", under: world).Size = new(80000);
        hand.Drag(new(960, 540), new(900, 500));
        Assert.Empty(heard);
        Assert.Equal(new Vector2(-60, -40), moved, (a, b) => Vector2.Distance(a, b) < 12);
        // Four pixels are too little for a drag, so this still counts as a tap on the house.
        hand.Drag(new(960, 540), new(964, 540));
        Assert.Equal(["house"], heard);
    }

    [Fact]
    public void DraggingAButtonMovesItsListAndNotTheMapBehindIt()
    {
        var map = run.Root.Child("camera")!.Add<DragArea>();
        var list = new SceneObject("list", screen).Add(new DragArea { Size = new(400, 400) });
        map.Dragged += _ => heard.Add("map");
        list.Released += _ => heard.Add("list");
        Button("row");
        Button("counter", x: 500);
        // The row lies within the list's 400 by 400 area, so the list takes the drag: the row
        // isn't tapped and the map isn't moved. The counter at x 500 is outside that area.
        hand.Drag(new(960, 540), new(960, 500));
        hand.Drag(new(1460, 540), new(1460, 500));
        Assert.Equal(["list", "counter"], heard);  // nothing can be dragged at the counter, so a tap that moves is still a tap
    }

    [Fact]
    public void TwoFingersZoom()
    {
        float zoom = 1;
        // Pinched reports factors, so they are multiplied. The fingers go from 100 to 200 pixels
        // apart, which makes 2 in all, however many reports it takes.
        run.Root.Child("camera")!.Add<DragArea>().Pinched += by => zoom *= by;
        var touch = run.Get<Touch>();
        touch.Press(1, new(900, 500));
        touch.Press(2, new(1000, 500));
        touch.Move(2, new(1100, 500));
        run.Step();
        Assert.Equal(2, zoom, .001f);
    }

    [Fact]
    public void NothingIsTappedOutsideAClipArea()
    {
        var window = new SceneObject("window", screen);
        window.Add(new Block { ClipArea = new(-100, -100, 100, 100) });
        Button("hidden", x: 300, under: window);
        // The button's centre is at 960 + 300 = 1260, but its window ends at pixel 1060.
        hand.TapAt(new(1260, 540));
        Assert.Empty(heard);
    }

    [Fact]
    public void PressedKeyIsReportedInOneFrame()
    {
        var keys = run.Get<Keys>();
        keys.Press(EditKey.Back);
        // A press is noted at once but reported from the next Step on, for one frame. Code that
        // asks once per frame thus sees it exactly once.
        Assert.False(keys.WentDown(EditKey.Back));
        run.Step();
        Assert.True(keys.WentDown(EditKey.Back));
        run.Step();
        Assert.False(keys.WentDown(EditKey.Back));
    }
}
