using System.Numerics;
using Wemble.Map;

namespace Wemble.Meta;

/// <summary>Loads each area of the map when its middle comes into view.</summary>
sealed class MapViewBaseLoading(Camera camera) : Component
{
    readonly List<MainEntityConfig> unseenAreas = [.. MapAreas.All];

    /// <summary>The camera's position and view when the areas were last checked.</summary>
    (Vector3 Position, Vector2 View)? lastCheck;

    protected override void LateFrame()
    {
        if (lastCheck == (camera.Object.Position, camera.ViewSize)) return;
        lastCheck = (camera.Object.Position, camera.ViewSize);
        for (int i = 0; i < unseenAreas.Count; i++)
        {
            if (!IsInView(unseenAreas[i])) continue;
            MapAreas.Load(unseenAreas[i]);
            unseenAreas.RemoveAt(i);
            i--;  // the next area has moved to this index
        }
    }

    bool IsInView(MainEntityConfig area)
    {
        var distance = Vector2.Abs(MapSpace.ToCameraPlane(area.centerOfMainEntity - camera.Object.Position));
        return Vector2.LessThanOrEqualAll(distance, camera.ViewSize / 2);
    }
}
