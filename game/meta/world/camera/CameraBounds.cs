using System.Numerics;
using Wemble.Map;

namespace Wemble.Meta;

/// <summary>How far the camera goes on the map that is shown. The player stays in a box; nobody sees beyond the painted ground.</summary>
sealed class CameraBounds
{
    const string Boxes = "data/map/map_feature_repository_maps_camera_constraint";

    /// <summary>From near by the player comes closer to the rim.</summary>
    static Vector2 NearestBox => new(1.2f, 1.25f);

    int? map;
    Vector2 middle, half, paintedFrom, paintedTo;

    /// <returns>True when these are other bounds than before. A map without a row keeps those of the last.</returns>
    public bool Follow(int mapId)
    {
        if (mapId == map) return false;
        var rows = Run.Current.Get<Assets>().Load<MapCameraConstraintRepository>(Boxes)!;
        var box = rows.Find(mapId) ?? (map == null ? rows.mapCameraConstraintConfigs[0] : null);
        map = mapId;
        if (box == null) return false;
        (middle, half) = (MapSpace.Flat(box.center), new Vector2(box.size.X, box.size.Y) / 2);
        int[] painted = MapScenery.Current.Painted[box.mapId];
        (paintedFrom, paintedTo) = (Flat(painted[0], painted[3]), Flat(painted[2], painted[1]));
        return true;
    }

    static Vector2 Flat(int x, int y) => MapSpace.Flat(MapSpace.GroundAt(new(x, y)));

    public float LargestSize(Vector2 screen) => Math.Min(paintedTo.Y - paintedFrom.Y, (paintedTo.X - paintedFrom.X) * screen.Y / screen.X) / 2;

    public Vector3 OverPaintedGround(Vector3 place, Vector2 view) => Clamp(place, paintedFrom + view / 2, paintedTo - view / 2);

    public Vector3 Inside(Vector3 place, float zoomShare) => Clamp(place, middle - Half(zoomShare), middle + Half(zoomShare));

    /// <summary>Where a scene has left the camera outside, it doesn't jump back: it only goes no farther.</summary>
    public Vector3 Toward(Vector3 from, Vector3 to, float zoomShare) =>
        Clamp(to, Vector2.Min(middle - Half(zoomShare), MapSpace.Flat(from)), Vector2.Max(middle + Half(zoomShare), MapSpace.Flat(from)));

    Vector2 Half(float zoomShare) => half * Vector2.Lerp(NearestBox, Vector2.One, zoomShare);

    static Vector3 Clamp(Vector3 place, Vector2 from, Vector2 to)
    {
        var seen = MapSpace.Flat(place);
        var back = Vector2.Min(Vector2.Max(seen, from), to) - seen;
        return place + MapSpace.Right * back.X + MapSpace.Up * back.Y;
    }
}
