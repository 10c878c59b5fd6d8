using System.Numerics;

namespace Wemble.ContentBuilder;

/// <summary>
/// Converts between the tiles of a map, the game's 3D world, and the pixels of the map's pictures. The game has a class of the same name
/// with the same numbers; a test compares them.
/// </summary>
static class MapSpace
{
    public const float PixelsPerUnit = 90.50967f, UnitsPerHeight = .8164966f;

    /// <summary>The rotations of people and things that look to the right or to the left.</summary>
    public static Vector3 FacingRight => new(0, 135, 0);
    public static Vector3 FacingLeft => new(0, 315, 0);

    /// <summary>The world's origin lies at tile (0.6, 17). Its x runs against the tiles' y, and its z against the tiles' x.</summary>
    public static Vector3 ToWorld(float x, float y, float height = 0) => new(17 - y, height * UnitsPerHeight, .6f - x);

    /// <param name="place">Tile x, tile y, height.</param>
    public static Vector3 ToWorld(Vector3 place) => ToWorld(place.X, place.Y, place.Z);

    /// <returns>The place in pixels from tile (0, 0). Y grows downwards.</returns>
    public static Vector2 ToPixels(float x, float y, float height = 0) => new((x - y) * 64, (x + y - height * 2) * 32);

    /// <returns>The place on the ground, in tiles, that is seen at this point.</returns>
    public static Vector2 ToTile(Vector2 pixels) => new(pixels.Y / 64 + pixels.X / 128, pixels.Y / 64 - pixels.X / 128);

    /// <returns>
    /// The position of the camera when it looks at this point. The point is seen a little below the middle of the screen.
    /// </returns>
    public static Vector3 CameraOver(Vector3 world) => world + new Vector3(-120, 99, -120);

    /// <returns>The position of the camera when these pixels are exactly in the middle of the screen.</returns>
    public static Vector3 CameraAt(Vector2 pixels)
    {
        const float SeenAboveTarget = 1.0204f;  // how far above its target the camera looks
        var tile = ToTile(pixels);
        return CameraOver(ToWorld(tile.X, tile.Y)) - new Vector3(0, SeenAboveTarget, 0);
    }
}
