namespace Wemble.Map;

/// <summary>
/// Switches between the maps. Only elements that belong to the current map are active: others have no scene object. An element without a
/// row in the table belongs to no map.
/// </summary>
public interface IActivationService : IFundamentalService, IResettableMapService
{
    void SwitchMap(int mapId);

    /// <summary>Switches to the default map, whatever map the player was on.</summary>
    void InvalidCurrentActiveMapAndSetDefaultMap();
    int GetCurrentActiveMap();
}

/// <summary>Stores which map the player is on. SAVE: the key name must not change.</summary>
public static class ActiveMapStorage
{
    const string Key = "Map_V2_Current_Active_Map";

    public static int CurrentActiveMap { get => Stored.Int(Key, 1); set => Stored.Set(Key, value); }
}

public sealed record ActivationConfig(string mapElementConfig, List<int> mapIds);

public sealed class ActivationRepository : MapFeatureRepository<List<int>>
{
    public List<ActivationConfig> configs = [];
    public int defaultMapId = 1;

    protected override bool LaterRowWins => true;
    protected override IEnumerable<(string, List<int>)> Rows() => configs.Select(row => (row.mapElementConfig, row.mapIds));
}

public sealed class ActivationComponent : MapComponent
{
    /// <summary>Whether the element belongs to the current map.</summary>
    public bool IsActive;
}

public sealed class ActivationService(MapWorld world) : MapFeatureService<ActivationRepository>(world), IActivationService
{
    protected override void AddComponents()
    {
        int mapId = GetCurrentActiveMap();
        foreach (var entity in World.All)
            World.Add<ActivationComponent>(entity).IsActive = Repository.Contains(entity.Name) && BelongsToMap(entity, mapId);
    }

    bool BelongsToMap(Entity entity, int mapId) => Repository.GetConfigFromFeatureRepository(entity.Name).Contains(mapId);

    public void SwitchMap(int mapId)
    {
        foreach (var entity in World.All)
        {
            if (!Repository.Contains(entity.Name)) continue;  // the element belongs to no map and stays inactive
            World.GetAndMarkChanged<ActivationComponent>(entity).IsActive = BelongsToMap(entity, mapId);
        }
        ActiveMapStorage.CurrentActiveMap = mapId;
    }

    public void InvalidCurrentActiveMapAndSetDefaultMap() => SwitchMap(Repository.defaultMapId);
    public int GetCurrentActiveMap() => ActiveMapStorage.CurrentActiveMap;
    public void Reset() => SwitchMap(GetCurrentActiveMap());
}
