using System.Numerics;

namespace Wemble.Map;

/// <summary>
/// Converts between tiles, places in the world and pixels. A tile is one unit long. On the screen, x runs to the lower right and y to the
/// lower left. The camera looks down at an angle, so a tile is drawn as a diamond of 128 x 64 pixels.
/// </summary>
public static class MapSpace
{
    /// <summary>The length of one unit of height in the plans, in units of the world. It is drawn 64 pixels high.</summary>
    public const float UnitsPerHeight = .8164966f;

    /// <summary>The length of one unit parallel to the screen, in pixels of the map's pictures.</summary>
    public const float PixelsPerUnit = 90.50967f;

    public static Quaternion CameraTurn => Quaternion.CreateFromYawPitchRoll(MathF.PI / 4, MathF.PI / 6, 0);

    /// <summary>The directions in the world that run to the right, up and into the depth on the screen.</summary>
    public static Vector3 CameraRight => new(.70710677f, 0, -.70710677f);
    public static Vector3 CameraUp => new(.35355338f, .8660254f, .35355338f);
    public static Vector3 CameraForward => new(.61237246f, -.5f, .61237246f);

    /// <summary>The world's origin lies at tile (0.6, 17). Its x runs against the tiles' y, and its z against the tiles' x.</summary>
    public static Vector3 ToWorld(float x, float y, float height = 0) => new(17 - y, height * UnitsPerHeight, .6f - x);

    /// <param name="place">The tile's x, the tile's y and the height.</param>
    public static Vector3 ToWorld(Vector3 place) => ToWorld(place.X, place.Y, place.Z);

    public static Vector2 ToTile(Vector3 world) => new(.6f - world.Z, 17 - world.X);

    /// <returns>The distance from tile (0, 0) in pixels of the map's pictures. Y runs down.</returns>
    public static Vector2 ToPixels(float x, float y, float height = 0) => new((x - y) * 64, (x + y - height * 2) * 32);

    /// <returns>The place on the ground that is drawn at these pixels.</returns>
    public static Vector3 GroundAt(Vector2 pixels) => ToWorld(pixels.Y / 64 + pixels.X / 128, pixels.Y / 64 - pixels.X / 128);

    /// <summary>The camera stands far away from the place, opposite to the direction in which it looks.</summary>
    /// <returns>The camera position that shows this place in the middle of the screen.</returns>
    public static Vector3 CameraOver(Vector3 world) => world + new Vector3(-120, 99, -120);

    /// <returns>How far to the right and up the place is for the camera, in units of the world. Its distance doesn't matter.</returns>
    public static Vector2 ToCameraPlane(Vector3 world) => new(Vector3.Dot(world, CameraRight), Vector3.Dot(world, CameraUp));
}
