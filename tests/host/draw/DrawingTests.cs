/*
 * Checks what ends up on top, how groups fade and what clip areas and shades hide, by reading
 * single pixels of a finished picture. The constructor sets up a view in which one unit is one
 * pixel and the origin lies at pixel (100, 100). Tests put coloured squares under the shared world
 * object, and ColourAt steps nothing but takes a fresh picture each time, so squares can be added
 * between two checks.
 */
using SkiaSharp;

namespace Wemble.Tests.Host.Draw;

public class DrawingTests
{
    sealed class Square(SKColor colour) : Drawable
    {
        /// <summary>
        /// The square covers the pixels from 50 to 150 in both directions when it stands at the
        /// origin.
        /// </summary>
        protected internal override void Paint(Painter p) => p.FillArea(new(-50, -50, 50, 50), colour);
    }

    readonly Run run = new(new() { Strict = true });
    readonly SceneObject world;

    public DrawingTests()
    {
        run.Get<Screen>().Resize(new(200, 200));
        new SceneObject("camera", run.Root) { Position = new(0, 0, -10) }.Add(new Camera { Size = 100 });
        world = new("world", run.Root);
        // HasDepth makes z count among the children; without it the blue square at -1 would not
        // have to win over later ones.
        world.Add(new Block { PixelsPerUnit = 1, HasDepth = true });
    }

    Square Put(SKColor colour, float x = 0, float z = 0, SceneObject? under = null) =>
        new SceneObject("square", under ?? world) { Position = new(x, 0, z) }.Add(new Square(colour));

    SKColor ColourAt(int x = 100, int y = 100)
    {
        using var picture = SKBitmap.Decode(run.TakePicture());
        return picture.GetPixel(x, y);
    }

    [Fact]
    public void LayerDecidesWhatIsInFrontThenOrderThenDepthThenTheTree()
    {
        Put(SKColors.Red);
        Put(SKColors.Lime);
        Assert.Equal(SKColors.Lime, ColourAt());
        Put(SKColors.Blue, z: -1);
        Put(SKColors.Yellow, z: 1);
        Assert.Equal(SKColors.Blue, ColourAt());
        // Order 1 beats the nearer blue square, and the cyan one added afterwards doesn't change
        // that. In the same way, the layer of the magenta square then beats order and depth.
        Put(SKColors.White, z: 1).Order = 1;
        Put(SKColors.Cyan);
        Assert.Equal(SKColors.White, ColourAt());
        Put(SKColors.Magenta, z: 2).Layer = 1;
        Assert.Equal(SKColors.Magenta, ColourAt());
    }

    [Fact]
    public void GroupIsOrderedAsAWhole()
    {
        var group = new SceneObject("group", world);
        group.Add<Block>();
        // The 99 counts within the group alone. Towards the lime square the group has its own
        // order, which is equal, so the later one wins.
        Put(SKColors.Red, under: group).Order = 99;
        Put(SKColors.Lime);
        Assert.Equal(SKColors.Lime, ColourAt());
    }

    [Theory]
    [InlineData(false, 191)]  // the lower square is seen through the upper one
    [InlineData(true, 127)]
    public void GroupCanFadePartByPartOrAsOnePicture(bool asOne, byte red)
    {
        var group = new SceneObject("group", world);
        group.Add(new Block { Alpha = .5f, FadesAsOne = asOne });
        Put(SKColors.Red, under: group);
        Put(SKColors.Red, under: group);
        // Part by part, the first square gives 127 on black and the second adds half of the
        // remaining 128, which makes 191. As one picture, the two opaque squares are merged first
        // and then halved to 127.
        Assert.Equal(red, ColourAt().Red, 1.5);
    }

    [Fact]
    public void TallGroupFadesWithoutVisibleSeams()
    {
        run.Get<Screen>().Resize(new(20, 1300));
        var group = new SceneObject("group", world) { Scale = new(20, 20, 1) };
        group.Add(new Block { Alpha = .5f, FadesAsOne = true });
        Put(SKColors.Red, under: group);
        Put(SKColors.Red, under: group);
        using var picture = SKBitmap.Decode(run.TakePicture());
        // The scaled squares reach beyond the screen, so all 1300 rows should look alike. A row
        // that was faded twice or left out where pieces meet would miss 127.
        Assert.All(Enumerable.Range(0, picture.Height), y => Assert.Equal(127, picture.GetPixel(10, y).Red, 1.5));
    }

    [Fact]
    public void JoinedLettersDontShineThroughEachOtherInAFadingText()
    {
        new SceneObject("text", world).Add(new Label { Text = "نوروز", Size = 80, Colour = SKColors.White, Alpha = .5f });
        using var picture = SKBitmap.Decode(run.TakePicture());
        // Half of white is 127. Where two joined letters overlap, separate fading would give 191,
        // so the brightest pixel reveals it.
        Assert.Equal(127, picture.Pixels.Max(pixel => pixel.Red), 1.5);
    }

    [Fact]
    public void NothingIsDrawnOutsideAClipArea()
    {
        var window = new SceneObject("window", world);
        window.Add(new Block { ClipArea = new(-20, -20, 20, 20) });
        Put(SKColors.Red, under: window);
        Assert.Equal(SKColors.Red, ColourAt(115));
        // The clip area ends at pixel 120 while the square goes on to 150, so black at 125 is due
        // to clipping.
        Assert.Equal(SKColors.Black, ColourAt(125));
    }

    [Fact]
    public void ShadeDarkensAllExceptItsHoles()
    {
        Put(SKColors.Red);
        var shade = new SceneObject("shade", world).Add(new Shade { Colour = SKColors.Black });
        shade.Holes.Add((new(-20, -20, 20, 20), 4));
        Assert.Equal(SKColors.Red, ColourAt());
        Assert.Equal(SKColors.Black, ColourAt(130));
    }
}
