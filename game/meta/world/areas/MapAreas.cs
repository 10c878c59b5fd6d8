using Wemble.Map;

namespace Wemble.Meta;

/// <summary>The areas of both maps, in the order in which they are loaded.</summary>
public static class MapAreas
{
    static MapServices Services => MapServices.Current;

    public static IReadOnlyList<MainEntityConfig> All => Services.Config<DecompositionRepository>().GetAllMainEntityConfigs();

    /// <returns>The IDs of the maps to which the area belongs.</returns>
    public static List<int> MapsOf(MainEntityConfig area)
    {
        var mapsByArea = Services.Config<ActivationRepository>();
        return mapsByArea.Contains(area.mainEntity) ? mapsByArea.GetConfigFromFeatureRepository(area.mainEntity) : [];
    }

    /// <summary>Loads all areas of a map at once.</summary>
    public static void LoadAllAreasOf(int mapId)
    {
        foreach (var area in All.Where(area => MapsOf(area).Contains(mapId)))
            Services.Decomposition.DecomposeMainEntityToItsSubEntities(area.mainEntity);
    }
}
