using System.Numerics;

namespace Wemble.Host;

/// <summary>
/// A screen's worth of parts in front of a camera, counted in pixels of 1920 x 1080: on wider windows it gets wider, on
/// narrower ones higher. It lies in the camera's world, so things fly from the board to a counter.
/// </summary>
public sealed class Canvas : Block
{
    Seat seat = null!;

    Canvas(Camera camera) => Camera = camera;

    public Camera Camera { get; }

    /// <summary>Its parts stand from left to right in every language.</summary>
    public bool KeepsLeft { get; set; }

    public static Canvas InFrontOf(Camera camera, int layer = 10) =>
        new SceneObject("canvas", camera.Object).Add(new Canvas(camera) { Layer = layer, PixelsPerUnit = 1, KeepsDrags = true });

    /// <summary>At least 1920 x 1080, in the window's proportions.</summary>
    public Vector2 Size
    {
        get
        {
            var view = Camera.View;
            return view.X * 9 >= view.Y * 16 ? new(MathF.Round(1080 * view.X / view.Y), 1080) : new(1920, MathF.Round(1920 * view.Y / view.X));
        }
    }

    protected override void Created()
    {
        seat = Object.Add(new Seat());
        Object.Add(new LayersBox());
    }

    protected override void Enabled()
    {
        Run.LayOut += Lay;
        Run.Get<Reading>().Changed += Translate;
    }

    protected override void Disabled()
    {
        Run.LayOut -= Lay;
        Run.Get<Reading>().Changed -= Translate;
    }

    /// <summary>Every view says its words anew. The outer ones come first and take the inner ones with them.</summary>
    void Translate()
    {
        foreach (var view in Object.FindAllBelow<View>().ToArray())
            if (!view.IsGone) view.Rebuild();
    }

    public T Open<T>(T view) where T : View => new SceneObject(typeof(T).Name, Object).Add(view);

    /// <summary>When places are needed before the frame's own layout.</summary>
    public void Lay()
    {
        Run.Phases.CallPendingStarts();
        var size = Size;
        float scale = Camera.View.Y / size.Y;
        Object.Scale = new(scale, scale, 1);
        seat.Measure(new(size.X, size.Y, Exact: true));
        var reading = Run.Get<Reading>();
        reading.KeepsLeft = KeepsLeft;
        seat.Place(Vector2.Zero, size, reading.PlacesFromRight);
        reading.KeepsLeft = false;
    }
}
