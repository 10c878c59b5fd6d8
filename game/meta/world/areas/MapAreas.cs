using Wemble.Map;

namespace Wemble.Meta;

/// <summary>The areas of both maps, in the order in which they are loaded.</summary>
public static class MapAreas
{
    static MapServices Services => MapServices.Current;

    public static IReadOnlyList<MainEntityConfig> All => Services.Config<DecompositionRepository>().GetAllMainEntityConfigs();

    public static List<int> MapsOf(MainEntityConfig area) => Services.Config<ActivationRepository>() is var rows && rows.Contains(area.mainEntity)
        ? rows.GetConfigFromFeatureRepository(area.mainEntity) : [];

    /// <summary>A map that has only just opened was passed over when the others were loaded.</summary>
    public static void DecomposeAllOf(int mapId)
    {
        foreach (var area in All.Where(area => MapsOf(area).Contains(mapId))) Services.Decomposition.DecomposeMainEntityToItsSubEntities(area.mainEntity);
    }
}
