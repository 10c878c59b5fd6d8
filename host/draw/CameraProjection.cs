using System.Numerics;

namespace Wemble.Host;

/// <summary>Converts between positions in the world and pixels of the screen. It is calculated from a camera.</summary>
readonly struct CameraProjection
{
    readonly Vector3 position, right, up, forward;

    /// <summary>The pixel that shows the camera's position.</summary>
    readonly Vector2 middle;

    /// <summary>Pixels for one unit of the world.</summary>
    readonly float scale;

    /// <param name="halfHeight">Half the height of the view, in units of the world.</param>
    /// <param name="screen">The size of the screen in pixels.</param>
    public CameraProjection(SceneObject camera, float halfHeight, Vector2 screen)
    {
        var rotation = camera.Rotation;
        for (var o = camera.Parent; o != null; o = o.Parent) rotation = o.Rotation * rotation;
        position = camera.WorldPosition;
        right = Vector3.Transform(Vector3.UnitX, rotation);
        up = Vector3.Transform(Vector3.UnitY, rotation);
        forward = Vector3.Transform(Vector3.UnitZ, rotation);
        middle = screen / 2;
        scale = screen.Y / 2 / Math.Max(halfHeight, 1e-6f);
    }

    CameraProjection(in CameraProjection other, Vector3 position, Vector2 middle)
    {
        this = other;
        this.position = position;
        this.middle = middle;
    }

    /// <summary>
    /// The same projection, but with the origin of the world at pixel (0, 0). The camera's position doesn't enter its calculations, because
    /// rounding errors would make everything tremble while the camera moves.
    /// </summary>
    public CameraProjection AroundWorldOrigin => new(this, Vector3.Zero, Vector2.Zero);

    /// <summary>The upper left corner of the view, in whole pixels of <see cref="AroundWorldOrigin"/>.</summary>
    public Vector2 ViewCorner => Vector2.Round(AroundWorldOrigin.ToPixel(position) - middle);

    /// <summary>The same projection, but with the upper left corner of the view at this pixel.</summary>
    public CameraProjection WithViewCorner(Vector2 corner) => new(this, position, middle + corner);

    public Vector2 ToPixel(Vector3 world)
    {
        var fromCamera = world - position;
        return middle + ToScreenDirection(fromCamera) * scale;
    }

    /// <summary>Returns a direction of the world as it is seen on the screen, where y points down.</summary>
    Vector2 ToScreenDirection(Vector3 direction) => new(Vector3.Dot(direction, right), -Vector3.Dot(direction, up));

    public Vector3 ToWorld(Vector2 pixel)
    {
        var fromMiddle = (pixel - middle) / scale;
        return position + right * fromMiddle.X - up * fromMiddle.Y;
    }

    /// <summary>How far an object is away from the camera.</summary>
    public float DepthOf(in Matrix4x4 world) => Vector3.Dot(world.Translation - position, forward);

    /// <summary>Returns the transform from an object's picture to the screen. The picture's origin is the object's position.</summary>
    /// <param name="world">The object's matrix.</param>
    /// <param name="pixelsPerUnit">How many pixels of a picture make one unit of the world.</param>
    public Matrix3x2 ToScreen(in Matrix4x4 world, float pixelsPerUnit)
    {
        float pictureScale = scale / pixelsPerUnit;
        var objectRight = ToScreenDirection(new(world.M11, world.M12, world.M13)) * pictureScale;
        var objectUp = ToScreenDirection(new(world.M21, world.M22, world.M23)) * pictureScale;
        var origin = ToPixel(world.Translation);
        // A picture's y axis points to the bottom of the object, so it is the opposite of objectUp.
        return new(objectRight.X, objectRight.Y, -objectUp.X, -objectUp.Y, origin.X, origin.Y);
    }
}
