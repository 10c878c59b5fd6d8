using System.Numerics;

namespace Wemble.Map;

/// <summary>
/// Where tiles lie in the world, and how the camera sees them. A tile is one unit; x runs to the lower right of the screen, y to the
/// lower left, and pictures are drawn for tiles of 128 x 64 pixels.
/// </summary>
public static class MapSpace
{
    public const float PixelsPerUnit = 90.50967f, UnitsPerHeight = .8164966f;

    public static Quaternion CameraTurn => Quaternion.CreateFromYawPitchRoll(MathF.PI / 4, MathF.PI / 6, 0);
    public static Vector3 Right => new(.70710677f, 0, -.70710677f);
    public static Vector3 Up => new(.35355338f, .8660254f, .35355338f);
    public static Vector3 Forward => new(.61237246f, -.5f, .61237246f);

    public static Vector3 ToWorld(float x, float y, float height = 0) => new(17 - y, height * UnitsPerHeight, .6f - x);

    /// <param name="place">Tile x, tile y, height.</param>
    public static Vector3 ToWorld(Vector3 place) => ToWorld(place.X, place.Y, place.Z);

    public static Vector2 ToTile(Vector3 world) => new(.6f - world.Z, 17 - world.X);

    /// <summary>Pixels of the pictures from tile (0, 0), y down.</summary>
    public static Vector2 ToPixels(float x, float y, float height = 0) => new((x - y) * 64, (x + y - height * 2) * 32);

    /// <summary>The ground that is seen at these pixels.</summary>
    public static Vector3 GroundAt(Vector2 pixels) => ToWorld(pixels.Y / 64 + pixels.X / 128, pixels.Y / 64 - pixels.X / 128);

    /// <summary>Where the camera stands to have this point in the middle of the view.</summary>
    public static Vector3 CameraOver(Vector3 world) => world + new Vector3(-120, 99, -120);

    /// <summary>As the camera sees it: units to the right and up.</summary>
    public static Vector2 Flat(Vector3 world) => new(Vector3.Dot(world, Right), Vector3.Dot(world, Up));
}
