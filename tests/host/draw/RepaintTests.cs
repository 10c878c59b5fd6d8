/*
 * Checks that repainting just the changed areas leaves the same picture as repainting everything,
 * and that pictures are read, kept and released at the right time and on the right thread.
 * BitmapDevice stands in for the window and lets tests look at the shown pixels. In the
 * comparisons, Drawing paints to one device and a Repainter shows the same Commands on a second
 * one without offscreen surfaces; RepaintProof then judges the difference. The other tests paint
 * from run.Draw, or call Paint directly, and look at the state afterwards.
 */
using System.Collections.Concurrent;
using SkiaSharp;
using Wemble.Stage;

namespace Wemble.Tests.Host.Draw;

public class RepaintTests
{
    /// <summary>A window without a graphics card: its surfaces are bitmaps.</summary>
    sealed class BitmapDevice(bool copies = true) : IGraphicsDevice, IDisposable
    {
        sealed class Surface(SKSizeI size) : IOffscreenSurface
        {
            SKCanvas? canvas;

            public SKBitmap Pixels { get; } = new(new SKImageInfo(size.Width, size.Height, SKColorType.Rgba8888, SKAlphaType.Premul));
            /// <summary>
            /// The canvas is made at its first use and draws into Pixels, so Dispose releases it
            /// before the bitmap, and skips it if nobody asked for it.
            /// </summary>
            public SKCanvas Canvas => canvas ??= new(Pixels);

            public void Dispose()
            {
                canvas?.Dispose();
                Pixels.Dispose();
            }
        }

        readonly Surface window = new(new(Width, Height));

        public SKBitmap Shown => window.Pixels;
        public SKCanvas Window => window.Canvas;
        public bool IsSlow { get; init; }
        /// <summary>
        /// There is no graphics card to copy to, so the caller gets its own image back and not a
        /// second one.
        /// </summary>
        public SKImage Upload(SKImage image) => image;
        /// <summary>
        /// Null says that this device has no offscreen surfaces. The reference device is made this
        /// way, so that nothing painted earlier can be copied into its window.
        /// </summary>
        public IOffscreenSurface? NewSurface(SKSizeI size) => copies ? new Surface(size) : null;
        public void FreeLayers() { }
        public void FreeMemory(bool thoroughly) { }
        public void TidyUp() { }
        public void Dispose() => window.Dispose();

        public void Copy(IOffscreenSurface from, IOffscreenSurface? to, ReadOnlySpan<(SKRectI From, SKRectI To)> areas)
        {
            using var pixels = ((Surface)from).Pixels.PeekPixels();
            // FromPixels wraps the bitmap's memory without copying it, so the image is used and
            // disposed within this call, before the pixels it reads.
            using var image = SKImage.FromPixels(pixels);
            // A missing target means the window.
            foreach (var (source, target) in areas) (to ?? window).Canvas.DrawImage(image, source, target, SKSamplingOptions.Default);
        }
    }

    const int Width = 640, Height = 360;

    static Run Prepared()
    {
        var run = new Run(new() { Strict = true });
        run.Get<Screen>().Resize(new(Width, Height));
        Game.Prepare(run);
        return run;
    }

    [Fact]
    public void PaintingOnlyTheChangesGivesTheSamePictureAsPaintingAll()
    {
        using BitmapDevice kept = new() { IsSlow = true }, plain = new(copies: false);
        using var run = Prepared();
        using var here = run.Enter();
        using var repaintsAll = new Repainter(plain);
        var drawing = run.Get<Drawing>();
        string part = "";
        int partlyPainted = 0, halfResolution = 0;
        run.Draw += () =>
        {
            // Painting every sixth frame makes each paint catch up with the changes of six frames
            // at once.
            if (run.Clock.Frame % 6 != 0) return;
            drawing.Paint(kept);
            if (drawing.WasHalfResolution) halfResolution++;
            // A picture at half resolution can't match the sharp reference, and a frame that was
            // painted in full proves nothing about partial painting. Both leave before the
            // comparison and aren't counted in partlyPainted.
            if (drawing.WasHalfResolution || drawing.PaintedPixels >= Width * Height) return;
            partlyPainted++;
            // The reference replays the commands of the paint just done, so both pictures show the
            // same moment and the scene isn't evaluated again.
            repaintsAll.Show(drawing.Commands, isHalfResolution: false);
            var (other, most) = RepaintProof.Difference(kept.Shown, plain.Shown);
            Assert.True(RepaintProof.IsCorrect((other, most)),
                $"In '{part}', frame {run.Clock.Frame}, {other} values differ, by up to {most}.");
        };

        foreach (var (name, seconds) in RepaintTour.Stretches(run))
        {
            // The name is set before playing, because the handler above runs during Play and puts
            // it in its message.
            part = name;
            run.Play(seconds);
        }

        // The handler skips many frames, so the test could pass without comparing anything. These
        // counts make sure that both ways of painting did occur.
        Assert.True(partlyPainted > 50
            && halfResolution > 0, $"{partlyPainted} frames were painted in part, {halfResolution} at half resolution.");
    }

    /// <summary>A large light turns in steps. Tiles behind it and in front of it jump to random places now and then.</summary>
    [Fact]
    public void NothingOutdatedRemainsAroundALargeObjectThatMoves()
    {
        using BitmapDevice kept = new(), plain = new(copies: false);
        using var run = new Run(new() { Strict = true });
        run.Get<Screen>().Resize(new(Width, Height));
        new SceneObject("camera", run.Root) { Position = new(0, 0, -10) }.Add(new Camera { Size = 2 });
        Sprite Show(string picture, int order) =>
            new SceneObject(picture, run.Root).Add(new Sprite(run.Get<Pictures>().Of(picture)) { Order = order });
        // The orders stack the scene as ground, red tiles at 0, the light at 1 and blue tiles at
        // 2, so the light is both crossed by tiles and has tiles shining through from below.
        Show("level-noon", Drawing.GroundOrder);
        Sprite[] behind = [.. Enumerable.Range(0, 6).Select(_ => Show("tile-red", 0))],
            before = [.. Enumerable.Range(0, 6).Select(_ => Show("tile-blue", 2))];
        var light = Show("win-rays", 1);
        using var repaintsAll = new Repainter(plain);
        var drawing = run.Get<Drawing>();
        // The fixed seed repeats the same jumps in each run, so a frame named in a failure can be
        // looked at again.
        var random = new Random(1);

        for (int frame = 0; frame < 300; frame++)
        {
            // Each of the twelve tiles jumps with a chance of one in eight, about 1.5 per frame.
            // The view reaches about 3.56 units to each side and 2 up and down, so the centres
            // stay visible.
            foreach (var tile in behind.Concat(before))
                if (random.Next(8) == 0) tile.Object.Position = new(random.NextSingle() * 6 - 3, random.NextSingle() * 3 - 1.5f, 0);
            // In three of four frames the light rests while tiles may still move below and above
            // it, so small changes within its area are checked as well as its own turn.
            if (frame % 4 == 0) light.Object.Angle += 5;
            drawing.Paint(kept);
            repaintsAll.Show(drawing.Commands, isHalfResolution: false);
            var (other, most) = RepaintProof.Difference(kept.Shown, plain.Shown);
            Assert.True(RepaintProof.IsCorrect((other, most)), $"In frame {frame}, {other} values differ, by up to {most}.");
        }
    }

    [Fact]
    public void DraggingTheMapPaintsOnlyTheStripThatBecomesVisible()
    {
        using var device = new BitmapDevice();
        using var run = new Run(new() { Strict = true });
        run.Get<Screen>().Resize(new(Width, Height));
        var camera = new SceneObject("camera", run.Root) { Position = new(0, 0, -10) }.Add(new Camera { Size = 2, CanBeDragged = true });
        new SceneObject("garden", run.Root).Add(new Sprite(run.Get<Pictures>().Of("level-noon")) { Order = Drawing.GroundOrder });
        new SceneObject("tile", run.Root) { Position = new(.123f, .456f, 0) }.Add(new Sprite(run.Get<Pictures>().Of("tile-red")));
        new SceneObject("night", run.Root).Add(new Shade { Layer = 1 });
        var drawing = run.Get<Drawing>();
        // This first paint fills the whole window. It is left out of the sum, which should hold
        // nothing but what the dragging uncovers.
        drawing.Paint(device);

        long painted = 0;
        for (int i = 1; i <= 30; i++)
        {
            // The view is 4 units or 360 pixels high, which makes 90 pixels per unit. 128 / 90
            // units are therefore 128 pixels in all, a little over 4 in each step.
            camera.Object.Position = new(-i * 128 / 90f / 30, 0, -10);  // 30 steps move the view by two cells
            drawing.Paint(device);
            painted += drawing.PaintedPixels;
        }

        // Two columns of cells come into view, and six cells of 64 are needed to cover the height
        // of 360. The exact sum means that no cell is painted twice, although the steps are much
        // smaller than a cell.
        Assert.Equal(2 * Cells.Side * 6 * Cells.Side, painted);
    }

    [Fact]
    public void PictureIsReleasedSomeTimeAfterItsDialogOrTogetherWithItsScene()
    {
        using var device = new BitmapDevice();
        using var run = new Run(new() { Strict = true });
        run.Get<Screen>().Resize(new(Width, Height));
        Picture resting = run.Get<Pictures>().Of("level-noon"), passing = run.Get<Pictures>().Of("tile-red");
        // A picture may be stored in several sizes; it counts as held while the page of any of
        // them is read.
        static bool IsHeld(Picture picture) => picture.StoredSizes.Any(stored => stored.Page.IsRead);
        // The scene's builder sets this when the scene is built, so it can be used after Open and
        // Play, not before.
        SceneObject dialog = null!;
        run.Scenes.Register("empty", _ => { });
        run.Scenes.Register("garden", root =>
        {
            new SceneObject("camera", root).Add(new Camera());
            root.Add(new Sprite(resting));
            (dialog = new SceneObject("dialog", root)).Add(new Sprite(passing));
        });
        run.Draw += () => run.Get<Drawing>().Paint(device);
        run.Scenes.Open("garden");
        run.Play(.2);

        dialog.Destroy();
        run.Play(.5);
        // Shortly after the dialog has gone its picture is still there, so a dialog that is opened
        // again soon needn't read it anew.
        Assert.True(IsHeld(passing));
        run.Play(Pictures.MaxSecondsUnseen);
        // After the full waiting time the unseen picture has gone, while the one that is still
        // shown has outlived the same time.
        Assert.Equal((true, false), (IsHeld(resting), IsHeld(passing)));
        run.Scenes.Open("empty");
        // This is shorter than the .5 seconds that the dialog's picture outlived above: closing a
        // scene releases its pictures without the long wait.
        run.Play(.2);
        Assert.False(IsHeld(resting));
    }

    /// <summary>On a busy computer, a page may be released before another thread begins to read it. It would then stay in memory.</summary>
    [Fact]
    public void ReleasedPictureIsNotReadAfterwards()
    {
        // Whether the release overtakes the reading thread depends on chance, so 200 pages give it
        // many opportunities.
        PicturePage[] pages = [.. Enumerable.Range(0, 200).Select(_ => new PicturePage(() => SKImage.Create(new(1, 1)), "any"))];
        foreach (var page in pages)
        {
            page.StartReading();
            page.Release();
        }
        // SpinUntil returns true as soon as one page is read. False means that none turned up
        // during the whole 200 milliseconds, which gives late threads time to show themselves.
        Assert.False(SpinWait.SpinUntil(() => Array.Exists(pages, page => page.IsRead), millisecondsTimeout: 200));
    }

    /// <summary>
    /// A sketch may use pictures that are on the graphics card. Other threads can't read those, so parts of a board would be missing.
    /// </summary>
    [Fact]
    public void ASketchIsMadeByTheThreadThatDraws()
    {
        using var device = new BitmapDevice();
        using var run = new Run(new() { Strict = true, RealTime = true });
        run.Get<Screen>().Resize(new(Width, Height));
        // Makers would add to this from several threads if the rule were broken, so the collection
        // has to bear that.
        var makers = new ConcurrentBag<int>();
        SketchedPicture[] sketches = [.. Enumerable.Range(0, 8).Select(i => new SketchedPicture($"sketch {i}", 64, 64, 1, _ => new(() =>
        {
            makers.Add(Environment.CurrentManagedThreadId);
            return SKImage.Create(new(64, 64));
        })))];
        run.Scenes.Register("garden", root =>
        {
            new SceneObject("camera", root).Add(new Camera());
            foreach (var sketch in sketches) new SceneObject("sketch", root).Add(new Sprite(sketch.Picture));
        });
        run.Draw += () => run.Get<Drawing>().Paint(device);
        run.Scenes.Open("garden");
        while (makers.Count < sketches.Length) run.Step();
        // This thread calls Step and thereby paints, so its number is the one that each of the
        // eight makers must have noted.
        Assert.All(makers, maker => Assert.Equal(Environment.CurrentManagedThreadId, maker));
        foreach (var sketch in sketches) sketch.Dispose();
    }

    /// <summary>If frames waited for the pictures of a dialog that fades in, the game would stop for a moment each time.</summary>
    [Theory]
    [InlineData(.5f, false), InlineData(1, true)]
    public void DialogThatFadesInDoesNotWaitForItsPictures(float fade, bool waits)
    {
        using var device = new BitmapDevice();
        using var run = new Run(new() { Strict = true, RealTime = true });
        run.Get<Screen>().Resize(new(Width, Height));
        var picture = run.Get<Pictures>().Of("tile-red");
        run.Scenes.Register("garden", root =>
        {
            new SceneObject("camera", root).Add(new Camera());
            var dialog = new SceneObject("dialog", root);
            // Alpha .5 is a dialog on its way in, alpha 1 one that is fully visible. FadesAsOne is
            // the same in both cases, so the fade alone decides.
            dialog.Add(new Block { FadesAsOne = true, Alpha = fade });
            dialog.Add(new Sprite(picture));
        });
        run.Draw += () => run.Get<Drawing>().Paint(device);
        run.Scenes.Open("garden");
        while (!picture.StoredSizes.Any(stored => stored.Page.IsOnGraphicsCard)) run.Step();
        // By now the picture has reached the graphics card in both cases. The opaque dialog must
        // be listed among the groups that hold up frames, the fading one must not.
        Assert.Equal(waits, run.Get<Pictures>().BlockingGroups.Any());
    }
}
