using System.Numerics;

namespace Wemble.Map;

// Configuration tables that are loaded with the map, but used by the map's scene and not by a feature.

/// <param name="size">The size of the highlighted area around the element during a tutorial, in units of the interface.</param>
public sealed record MapElementsConfigTutorial(string mapElementConfig, Vector2 size);

public sealed class MapElementsTutorialRepository : MapFeatureRepository<MapElementsConfigTutorial>
{
    public List<MapElementsConfigTutorial> tutorialsConfig = [];

    protected override bool LaterRowWins => true;
    protected override IEnumerable<(string, MapElementsConfigTutorial)> Rows() =>
        tutorialsConfig.Select(row => (row.mapElementConfig, row));
}

/// <summary>The elements that are hidden whenever the game switches to another map.</summary>
public sealed class HideInMapSwitchRepository : MapElementList
{
    public List<string> mapElements = [];

    protected override bool LaterRowWins => true;
    protected override IEnumerable<string> Elements() => mapElements;
}

/// <summary>The box out of which the player can't move the camera on this map. Scenes of the story can.</summary>
public sealed record MapCameraConstraintConfig(int mapId, Vector3 center, Vector3 size);

public sealed class MapCameraConstraintRepository : IConfig
{
    public List<MapCameraConstraintConfig> mapCameraConstraintConfigs = [];

    public MapCameraConstraintConfig? Find(int mapId) => mapCameraConstraintConfigs.FindLast(row => row.mapId == mapId);
}
