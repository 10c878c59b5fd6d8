using SkiaSharp;

namespace Wemble.Host;

/// <summary>
/// Draws what the run shows. It goes through all objects again for each frame, so game code never has to report that something has changed.
/// </summary>
public sealed class Drawing(Run run) : IDisposable
{
    /// <summary>
    /// Things with this order or a lower one belong to the ground, which should hardly ever change. It is kept as a picture, so that it
    /// costs almost nothing to draw.
    /// </summary>
    public const int GroundOrder = -100;

    readonly Painter painter = new();
    readonly DrawList list = new(run);
    CommandRenderer? renderer;
    Repainter? repainter;

    /// <summary>The camera that the player could drag in the last frame, and its size then.</summary>
    Camera? lastCamera;
    float lastCameraSize;

    internal DrawCommands Commands => painter.Commands;

    /// <summary>How many pixels above the ground were drawn again for the window's last frame.</summary>
    internal long PaintedPixels => repainter?.PaintedPixels ?? 0;

    /// <summary>Whether the window's last frame was drawn at half its resolution, because the view was being zoomed.</summary>
    internal bool WasHalfResolution => painter.IsHalfResolution;

    /// <summary>
    /// PERF: makes the graphics driver compile its shaders. It would do so when they are first needed, and delay that frame. Called while
    /// the window is open but the game isn't ready.
    /// </summary>
    public void WarmUpShaders(IGraphicsDevice device)
    {
        repainter = new(device);
        repainter.PrepareFirstFrame();
    }

    /// <summary>Draws a frame in the run's window. Only what has changed since the last frame is drawn again.</summary>
    public void Paint(IGraphicsDevice device)
    {
        repainter ??= new(device);
        var outermostGroup = list.Collect();

        // The player is zooming if the camera is the same as in the last frame, but shows more or less of the world.
        var camera = list.DraggableCamera;
        float cameraSize = camera?.Size ?? 0;
        bool isZooming = camera == lastCamera && cameraSize != lastCameraSize;
        lastCamera = camera;
        lastCameraSize = cameraSize;

        painter.IsHalfResolution = device.IsSlow && isZooming;  // zooming changes every pixel in every frame
        painter.MayWaitForPictures = !run.Setup.RealTime;  // a player would notice the delay
        RecordCommands(outermostGroup);
        var uploadedPage = run.Get<Pictures>().ManagePages(Commands.All, device);
        // A page of pictures is uploaded while a scene is loading. That is a good moment to prepare the shaders of particle effects.
        if (uploadedPage != null) repainter.WarmUpEffectShaders(samplePage: uploadedPage);
        repainter.Show(Commands, painter.IsHalfResolution);
    }

    /// <summary>Draws the whole frame on a canvas, which must be as large as the <see cref="Screen"/>.</summary>
    public void Paint(SKCanvas canvas)
    {
        painter.IsHalfResolution = false;
        painter.MayWaitForPictures = true;
        RecordCommands(list.Collect());
        renderer ??= new(null);
        renderer.RenderAll(canvas, Commands);
    }

    void RecordCommands(DrawGroup outermostGroup)
    {
        var size = run.Get<Screen>().Size;
        Commands.Begin(SKRectI.Create((int)list.ViewCorner.X, (int)list.ViewCorner.Y, (int)size.X, (int)size.Y));
        Record(outermostGroup, isGround: false);
    }

    /// <summary>Records the commands that draw a group, from the back to the front.</summary>
    /// <param name="isGround">Whether the whole group belongs to the ground, which hardly ever changes and is kept as a picture.</param>
    void Record(DrawGroup group, bool isGround)
    {
        foreach (ref readonly var entry in group.Sorted)
        {
            bool isEntryGround = isGround || IsGround(entry);
            // A frame has three parts: first the ground, then the rest of the world, then what is fixed to the screen, such as buttons.
            BeginNextPartIfNeeded(entry, isEntryGround);

            if (entry.Group != null)
            {
                RecordInnerGroup(entry, isEntryGround);
                continue;
            }

            var drawable = (Drawable)entry.Component!;
            painter.SetTransformAndColour(entry.Transform, entry.Alpha * drawable.Alpha, drawable.Tint);
            drawable.Paint(painter);
        }
    }

    /// <summary>
    /// A frame is recorded in three parts: the ground, the rest of the world, and what is fixed to the screen. If this thing is the first
    /// of its part, the part before ends here.
    /// </summary>
    void BeginNextPartIfNeeded(in DrawEntry entry, bool isGround)
    {
        if (CanBePartlyGround(entry)) return;  // this method is called again for each thing in the group
        if (!isGround) Commands.EnsureGroundEnded();
        bool isFixedToScreen = list.DraggableCamera != null && !entry.IsInDraggableWorld;
        if (isFixedToScreen) Commands.EnsureWorldEnded();
    }

    /// <summary>Whether this is a group in which some things can belong to the ground and others not.</summary>
    static bool CanBePartlyGround(in DrawEntry entry)
    {
        if (entry.Group == null) return false;
        bool isDrawnAsWhole = entry.Group.IsFadingAsOne || entry.Group.Block!.ClipArea != null;
        return !isDrawnAsWhole && entry.Layer <= 0;  // layers above 0 are in front of the ground
    }

    /// <summary>Whether something lies so far behind that it belongs to the ground, see <see cref="GroundOrder"/>.</summary>
    static bool IsGround(in DrawEntry entry) => entry.Layer < 0 || entry is { Layer: 0, Order: <= GroundOrder };

    /// <summary>Records a group, with its clip and its fading if it has them.</summary>
    void RecordInnerGroup(in DrawEntry entry, bool isGround)
    {
        var group = entry.Group!;
        var clipArea = group.Block!.ClipArea;
        painter.SetTransformAndColour(entry.Transform, 1, SKColors.White);
        if (clipArea != null) painter.BeginClip(clipArea.Value);
        bool previousMaySkip = painter.MaySkipPictures;
        // While a dialog fades in, pictures that are still being read may be missing for a few frames. Nobody notices it.
        painter.MaySkipPictures |= group.IsFadingAsOne;
        if (group.IsFadingAsOne) painter.BeginLayer(entry.Alpha);
        Record(group, isGround);
        if (group.IsFadingAsOne) painter.End();
        painter.MaySkipPictures = previousMaySkip;
        if (clipArea != null) painter.End();
    }

    public void Dispose()
    {
        renderer?.Dispose();
        repainter?.Dispose();
    }
}
