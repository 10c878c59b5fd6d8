using System.Numerics;
using Wemble.Map;

namespace Wemble.Meta;

/// <summary>
/// How far the camera can move on the shown map. There are two limits. The player can move the camera only inside a box. Scenes can move it
/// further, but never so far that unpainted ground becomes visible.
/// </summary>
sealed class CameraBounds
{
    const string BoxesPath = "data/map/map_feature_repository_maps_camera_constraint";

    /// <summary>How much larger the box is when the camera is as near as possible.</summary>
    static Vector2 BoxScaleWhenNear => new(1.2f, 1.25f);

    int? currentMapId;
    Vector2 boxMiddle, boxHalfSize, paintedMin, paintedMax;

    /// <summary>Loads the limits of the shown map, unless they are already loaded.</summary>
    /// <returns>True if the limits have changed. A map without limits of its own keeps those of the previous map.</returns>
    public bool LoadIfMapChanged(int mapId)
    {
        if (mapId == currentMapId) return false;
        var boxes = Run.Current.Get<Assets>().Load<MapCameraConstraintRepository>(BoxesPath)!;
        var box = boxes.Find(mapId);
        if (box == null && currentMapId == null) box = boxes.mapCameraConstraintConfigs[0];  // there is no previous map
        currentMapId = mapId;
        if (box == null) return false;

        boxMiddle = MapSpace.ToCameraPlane(box.center);
        boxHalfSize = new Vector2(box.size.X, box.size.Y) / 2;
        int[] paintedBorders = MapScenery.Current.Painted[box.mapId];  // outside these borders, the map has no ground
        int left = paintedBorders[0], top = paintedBorders[1];
        int right = paintedBorders[2], bottom = paintedBorders[3];
        paintedMin = PointAt(left, bottom);  // the borders' y runs down, the world's y runs up
        paintedMax = PointAt(right, top);
        return true;
    }

    /// <param name="x">In pixels from tile (0, 0), like <paramref name="y"/>.</param>
    static Vector2 PointAt(int x, int y) => MapSpace.ToCameraPlane(MapSpace.GroundAt(new(x, y)));

    /// <summary>Returns the largest size of the camera with which the painted ground still fills the screen.</summary>
    public float LargestSize(Vector2 screen)
    {
        float paintedHeight = paintedMax.Y - paintedMin.Y;
        float paintedWidth = paintedMax.X - paintedMin.X;
        return Math.Min(paintedHeight, paintedWidth * screen.Y / screen.X) / 2;
    }

    /// <summary>Moves a camera position so far that no unpainted ground is visible from it.</summary>
    public Vector3 OverPaintedGround(Vector3 position, Vector2 view) => Clamp(position, paintedMin + view / 2, paintedMax - view / 2);

    /// <param name="zoomShare">0 if the camera is as near as possible, 1 if it is as far as possible.</param>
    Vector2 BoxHalfSize(float zoomShare) => boxHalfSize * Vector2.Lerp(BoxScaleWhenNear, Vector2.One, zoomShare);

    /// <summary>Moves a camera position into the player's box.</summary>
    public Vector3 InsideBox(Vector3 position, float zoomShare)
    {
        var halfSize = BoxHalfSize(zoomShare);
        return Clamp(position, boxMiddle - halfSize, boxMiddle + halfSize);
    }

    /// <summary>
    /// Limits a move of the player to the box. If a scene has left the camera outside the box, it doesn't jump back, but it can't move
    /// further away.
    /// </summary>
    public Vector3 LimitMove(Vector3 from, Vector3 to, float zoomShare)
    {
        var halfSize = BoxHalfSize(zoomShare);
        var min = Vector2.Min(boxMiddle - halfSize, MapSpace.ToCameraPlane(from));
        var max = Vector2.Max(boxMiddle + halfSize, MapSpace.ToCameraPlane(from));
        return Clamp(to, min, max);
    }

    static Vector3 Clamp(Vector3 position, Vector2 min, Vector2 max)
    {
        var flatPosition = MapSpace.ToCameraPlane(position);
        var correction = Vector2.Min(Vector2.Max(flatPosition, min), max) - flatPosition;
        return position + MapSpace.CameraRight * correction.X + MapSpace.CameraUp * correction.Y;
    }
}
