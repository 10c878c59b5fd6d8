using System.Numerics;

namespace Wemble.Host;

/// <summary>Looks straight along its object's forward axis, without perspective. A scene is seen through its first camera that is on.</summary>
public sealed class Camera : Component
{
    /// <summary>Half the view's height, in world units.</summary>
    public float Size { get; set; } = 5;

    /// <summary>
    /// It is dragged and zoomed over a wide world. What it shows is then drawn by whole pixels, so that the picture can slide along
    /// instead of being painted anew; on a slow machine it is less sharp while <see cref="Size"/> changes.
    /// </summary>
    public bool CanBeDragged { get; set; }

    public Vector2 View => new(Size * 2 * Screen.X / Screen.Y, Size * 2);

    /// <summary>The one through which an object is seen.</summary>
    public static Camera Showing(SceneObject o) =>
        o.Run.Get<Cameras>().For(Cameras.TopOf(o)) ?? throw new InvalidOperationException($"No camera shows '{o}'.");

    Vector2 Screen => Run.Get<Screen>().Size;

    protected override void Created() => Run.Get<Cameras>().Add(this);
    protected override void Destroyed() => Run.Get<Cameras>().Remove(this);

    internal CameraProjection Projection => new(Object, Size, Screen);

    public Vector2 ToPixel(Vector3 world) => Projection.ToPixel(world);

    /// <summary>The point under a pixel, as deep as the camera itself.</summary>
    public Vector3 ToWorld(Vector2 pixel) => Projection.ToWorld(pixel);

    /// <summary>A point of the view by shares of it, from the lower left: (1, .5) is the middle of the right edge.</summary>
    public Vector3 AtEdge(float right, float up) => ToWorld(new Vector2(right, 1 - up) * Screen);
}
