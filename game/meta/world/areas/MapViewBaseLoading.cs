using System.Numerics;
using Wemble.Map;

namespace Wemble.Meta;

/// <summary>Loads an area when its middle comes into view.</summary>
sealed class MapViewBaseLoading(Camera camera) : Component
{
    readonly List<MainEntityConfig> unseen = [.. MapAreas.All];
    (Vector3 Place, Vector2 View)? lookedFrom;

    protected override void LateFrame()
    {
        if (lookedFrom == (camera.Object.Position, camera.View)) return;
        lookedFrom = (camera.Object.Position, camera.View);
        for (int i = 0; i < unseen.Count; i++)
        {
            if (!Vector2.LessThanOrEqualAll(Vector2.Abs(MapSpace.Flat(unseen[i].centerOfMainEntity - camera.Object.Position)), camera.View / 2)) continue;
            MapServices.Current.Decomposition.DecomposeMainEntityToItsSubEntities(unseen[i].mainEntity);
            unseen.RemoveAt(i--);
        }
    }
}
