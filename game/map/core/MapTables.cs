using System.Numerics;

namespace Wemble.Map;

// The tables that are loaded with the map and read by its scene.

/// <param name="size">Of the lit hole over the element, in the interface's units.</param>
public sealed record MapElementsConfigTutorial(string mapElementConfig, Vector2 size);

public sealed class MapElementsTutorialRepository : MapFeatureRepository<MapElementsConfigTutorial>
{
    public List<MapElementsConfigTutorial> tutorialsConfig = [];

    protected override bool LaterRowWins => true;
    protected override IEnumerable<(string, MapElementsConfigTutorial)> Rows() => tutorialsConfig.Select(row => (row.mapElementConfig, row));
}

/// <summary>Who is hidden at every switch of the map.</summary>
public sealed class HideInMapSwitchRepository : MapElementList
{
    public List<string> mapElements = [];

    protected override bool LaterRowWins => true;
    protected override IEnumerable<string> Elements() => mapElements;
}

/// <summary>The box that the camera stays in.</summary>
public sealed record MapCameraConstraintConfig(int mapId, Vector3 center, Vector3 size);

public sealed class MapCameraConstraintRepository : IConfig
{
    public List<MapCameraConstraintConfig> mapCameraConstraintConfigs = [];

    public MapCameraConstraintConfig? Find(int mapId) => mapCameraConstraintConfigs.FindLast(row => row.mapId == mapId);
}
