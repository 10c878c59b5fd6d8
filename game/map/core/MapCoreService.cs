namespace Wemble.Map;

/// <summary>An element of the map: a building, a plant, a prop, a person. Its name is its key in every table and service.</summary>
public sealed record MapElementConfig(string Name) : IEntityKey
{
    public string GetName() => Name;
}

/// <summary>All elements. The one at place n becomes entity n.</summary>
public sealed class MapElementRepository : IConfig
{
    public List<string> collection = [];
}

public interface IMapCoreService : IService
{
    /// <summary>Drops all that the last map left: every feature has to be initialized anew.</summary>
    void Initialize(MapElementRepository repository);
    bool IsInitialized();
    void Destroy();
    bool IsDestroyed();
}

public sealed class MapCoreService(IEntityManagementService entities) : IMapCoreService
{
    bool isInitialized, isDestroyed;

    public void Initialize(MapElementRepository repository)
    {
        entities.ClearWorkSpace();
        foreach (string name in repository.collection) entities.CreateEntity(new MapElementConfig(name));
        isInitialized = true;
    }

    public bool IsInitialized() => isInitialized;
    public void Destroy() => isDestroyed = true;
    public bool IsDestroyed() => isDestroyed;
}
