using System.Numerics;

namespace Wemble.Host;

/// <summary>A camera's place and directions, worked out once a frame.</summary>
readonly struct CameraProjection
{
    readonly Vector3 place, right, up, forward;
    readonly Vector2 middle;
    readonly float scale;

    public CameraProjection(SceneObject camera, float size, Vector2 screen)
    {
        var turn = camera.Rotation;
        for (var o = camera.Parent; o != null; o = o.Parent) turn = o.Rotation * turn;
        place = camera.WorldPosition;
        right = Vector3.Transform(Vector3.UnitX, turn);
        up = Vector3.Transform(Vector3.UnitY, turn);
        forward = Vector3.Transform(Vector3.UnitZ, turn);
        middle = screen / 2;
        scale = screen.Y / 2 / Math.Max(size, 1e-6f);
    }

    CameraProjection(in CameraProjection other, Vector3 place, Vector2 middle)
    {
        this = other;
        (this.place, this.middle) = (place, middle);
    }

    /// <summary>Counts pixels from the world's origin. The camera's place is in none of its sums: rounding would let everything tremble.</summary>
    public CameraProjection AroundWorldOrigin => new(this, Vector3.Zero, Vector2.Zero);

    /// <summary>The upper left corner of the view, in whole pixels of <see cref="AroundWorldOrigin"/>.</summary>
    public Vector2 ViewCorner => Vector2.Round(AroundWorldOrigin.ToPixel(place) - middle);

    /// <summary>Counts the view's upper left corner as this pixel.</summary>
    public CameraProjection WithViewCorner(Vector2 corner) => new(this, place, middle + corner);

    public Vector2 ToPixel(Vector3 world)
    {
        var away = world - place;
        return middle + new Vector2(Vector3.Dot(away, right), -Vector3.Dot(away, up)) * scale;
    }

    public Vector3 ToWorld(Vector2 pixel)
    {
        var away = (pixel - middle) / scale;
        return place + right * away.X - up * away.Y;
    }

    public float DepthOf(in Matrix4x4 world) => Vector3.Dot(world.Translation - place, forward);

    /// <summary>From pixels around an object, y down, to pixels of the screen.</summary>
    public Matrix3x2 ToScreen(in Matrix4x4 world, float pixelsPerUnit)
    {
        float small = scale / pixelsPerUnit;
        var x = new Vector3(world.M11, world.M12, world.M13);
        var y = new Vector3(world.M21, world.M22, world.M23);
        var at = ToPixel(world.Translation);
        return new(
            Vector3.Dot(x, right) * small, -Vector3.Dot(x, up) * small,
            -Vector3.Dot(y, right) * small, Vector3.Dot(y, up) * small,
            at.X, at.Y);
    }
}
