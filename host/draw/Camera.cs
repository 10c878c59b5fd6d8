using System.Numerics;

namespace Wemble.Host;

/// <summary>
/// Shows a scene. It looks along its object's z axis, without perspective. If a scene has several cameras, the first active one shows it.
/// </summary>
public sealed class Camera : Component
{
    /// <summary>Half the height of the view, in units of the world.</summary>
    public float Size { get; set; } = 5;

    /// <summary>
    /// Whether the player can drag and zoom the view over a large world. PERF: the world is then drawn at whole pixels, so that the last
    /// picture can be moved instead of being drawn again. On slow computers it is less sharp while <see cref="Size"/> changes.
    /// </summary>
    public bool CanBeDragged { get; set; }

    /// <summary>The width and height of the view, in units of the world.</summary>
    public Vector2 ViewSize => new(Size * 2 * ScreenSize.X / ScreenSize.Y, Size * 2);

    /// <summary>Returns the camera that shows an object.</summary>
    public static Camera Showing(SceneObject o) =>
        o.Run.Get<Cameras>().For(Cameras.TopOf(o)) ?? throw new InvalidOperationException($"No camera shows '{o}'.");

    Vector2 ScreenSize => Run.Get<Screen>().Size;

    protected override void Created() => Run.Get<Cameras>().Add(this);
    protected override void Destroyed() => Run.Get<Cameras>().Remove(this);

    internal CameraProjection Projection => new(Object, Size, ScreenSize);

    public Vector2 ToPixel(Vector3 world) => Projection.ToPixel(world);

    /// <summary>Returns the point of the world under a pixel. It lies at the depth of the camera itself.</summary>
    public Vector3 ToWorld(Vector2 pixel) => Projection.ToWorld(pixel);
}
