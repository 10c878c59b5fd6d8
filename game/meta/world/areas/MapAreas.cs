using Wemble.Map;

namespace Wemble.Meta;

/// <summary>The areas of both maps. An area is a part of a map whose elements are loaded together.</summary>
public static class MapAreas
{
    static MapServices Services => MapServices.Current;

    /// <summary>In the order in which they are loaded.</summary>
    public static IReadOnlyList<MainEntityConfig> All => Services.Config<DecompositionRepository>().GetAllMainEntityConfigs();

    /// <returns>The IDs of the maps to which the area belongs.</returns>
    public static List<int> MapsOf(MainEntityConfig area)
    {
        var mapsByArea = Services.Config<ActivationRepository>();
        return mapsByArea.Contains(area.mainEntity) ? mapsByArea.GetConfigFromFeatureRepository(area.mainEntity) : [];
    }

    /// <summary>Begins to load an area, unless that has happened before.</summary>
    public static void Load(MainEntityConfig area) => Services.Decomposition.DecomposeMainEntityToItsSubEntities(area.mainEntity);

    /// <summary>Begins to load all areas of a map at once.</summary>
    public static void LoadAllAreasOf(int mapId)
    {
        foreach (var area in All.Where(area => MapsOf(area).Contains(mapId))) Load(area);
    }
}
