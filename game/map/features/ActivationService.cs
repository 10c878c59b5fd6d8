namespace Wemble.Map;

/// <summary>SAVE: the key name.</summary>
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
    public bool IsActive;
}

/// <summary>Which elements belong to the map that is shown. One without a row belongs to none.</summary>
public interface IActivationService : IFundamentalService, IResettableMapService
{
    void SwitchMap(int mapId);
    void InvalidCurrentActiveMapAndSetDefaultMap();
    int GetCurrentActiveMap();
}

public sealed class ActivationService(MapWorld world) : MapFeatureService<ActivationRepository>(world), IActivationService
{
    protected override void Attach()
    {
        int mapId = GetCurrentActiveMap();
        foreach (var entity in World.All) World.Add<ActivationComponent>(entity).IsActive = Repository.Contains(entity.Name) && IsOn(entity, mapId);
    }

    bool IsOn(Entity entity, int mapId) => Repository.GetConfigFromFeatureRepository(entity.Name).Contains(mapId);

    public void SwitchMap(int mapId)
    {
        foreach (var entity in World.All)
            if (Repository.Contains(entity.Name)) World.Change<ActivationComponent>(entity).IsActive = IsOn(entity, mapId);
        ActiveMapStorage.CurrentActiveMap = mapId;
    }

    public void InvalidCurrentActiveMapAndSetDefaultMap() => SwitchMap(Repository.defaultMapId);
    public int GetCurrentActiveMap() => ActiveMapStorage.CurrentActiveMap;
    public void Reset() => SwitchMap(GetCurrentActiveMap());
}
