using System.Numerics;

namespace Wemble.Host;

/// <summary>
/// The surface on which the interface lies: it fills the view of a camera. It is an object in the camera's world, so things can fly from
/// the board to a counter.
/// </summary>
public sealed class Canvas : Block
{
    PartLayout layout = null!;

    Canvas(Camera camera) => Camera = camera;

    public Camera Camera { get; }

    /// <summary>Whether parts are placed from left to right in every language.</summary>
    public bool IsAlwaysLeftToRight { get; set; }

    public static Canvas InFrontOf(Camera camera, int layer = 10) =>
        new SceneObject("canvas", camera.Object).Add(new Canvas(camera) { Layer = layer, PixelsPerUnit = 1, CoversMap = true });

    /// <summary>1920 x 1080. In wider windows the canvas gets wider, in narrower ones higher.</summary>
    public Vector2 Size
    {
        get
        {
            var view = Camera.ViewSize;
            bool isWide = view.X * 9 >= view.Y * 16;
            return isWide ? new(MathF.Round(1080 * view.X / view.Y), 1080) : new(1920, MathF.Round(1920 * view.Y / view.X));
        }
    }

    protected override void Created()
    {
        layout = Object.Add(new PartLayout());
        Object.Add(new LayersBox());
    }

    protected override void Enabled()
    {
        Run.LayOut += LayOut;
        Run.Get<Reading>().Changed += RebuildViews;
    }

    protected override void Disabled()
    {
        Run.LayOut -= LayOut;
        Run.Get<Reading>().Changed -= RebuildViews;
    }

    /// <summary>
    /// Builds all views again, because the reading direction has changed. Outer views come first. Rebuilding them destroys the inner views,
    /// which are skipped then.
    /// </summary>
    void RebuildViews()
    {
        foreach (var view in Object.FindAllBelow<View>().ToArray())
        {
            if (!view.IsGone) view.Rebuild();
        }
    }

    public T Open<T>(T view) where T : View => new SceneObject(typeof(T).Name, Object).Add(view);

    /// <summary>Lays out all parts. Runs in every frame; can also be called earlier, if their places are needed at once.</summary>
    public void LayOut()
    {
        Run.Phases.CallPendingStarts();  // new components must be started before they are laid out
        var size = Size;
        float scale = Camera.ViewSize.Y / size.Y;
        Object.Scale = new(scale, scale, 1);
        layout.Measure(new(size.X, size.Y, IsWidthExact: true));  // the canvas gets exactly this size, whatever it contains

        // All canvases share the reading direction, so this canvas's own setting is reset after its parts are placed.
        var readingDirection = Run.Get<Reading>();
        readingDirection.IsAlwaysLeftToRight = IsAlwaysLeftToRight;
        layout.Place(Vector2.Zero, size, readingDirection.PlacesFromRight);
        readingDirection.IsAlwaysLeftToRight = false;
    }
}
