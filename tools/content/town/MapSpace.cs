using System.Numerics;

namespace Wemble.ContentBuilder;

/// <summary>Where tiles lie in the game's world and on its pictures. The game's own class of this name says the same.</summary>
static class MapSpace
{
    public const float PixelsPerUnit = 90.50967f, UnitsPerHeight = .8164966f;

    public static Vector3 FacingRight => new(0, 135, 0);
    public static Vector3 FacingLeft => new(0, 315, 0);

    public static Vector3 ToWorld(float x, float y, float height = 0) => new(17 - y, height * UnitsPerHeight, .6f - x);

    /// <param name="place">Tile x, tile y, height.</param>
    public static Vector3 ToWorld(Vector3 place) => ToWorld(place.X, place.Y, place.Z);

    /// <summary>Pixels of the pictures from tile (0, 0), y down.</summary>
    public static Vector2 ToPixels(float x, float y, float height = 0) => new((x - y) * 64, (x + y - height * 2) * 32);

    /// <summary>The tile that is seen at these pixels.</summary>
    public static Vector2 ToTile(Vector2 pixels) => new(pixels.Y / 64 + pixels.X / 128, pixels.Y / 64 - pixels.X / 128);

    /// <summary>Where the camera stands to have this point in the middle of the view.</summary>
    public static Vector3 CameraOver(Vector3 world) => world + new Vector3(-120, 99, -120);

    /// <summary>Where the camera stands to have these pixels in the very middle; over a point it looks a unit above it.</summary>
    public static Vector3 CameraAt(Vector2 pixels) => CameraOver(ToWorld(ToTile(pixels).X, ToTile(pixels).Y)) - new Vector3(0, 1.0204f, 0);
}
