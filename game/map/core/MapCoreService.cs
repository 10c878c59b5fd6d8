namespace Wemble.Map;

/// <summary>An element of the map: a building, a plant, a prop or a person. Its name identifies it in all tables and services.</summary>
public sealed record MapElementConfig(string Name) : IEntityKey
{
    public string GetName() => Name;
}

/// <summary>The names of all elements. An element's position in the list is the index of its entity.</summary>
public sealed class MapElementRepository : IConfig
{
    public List<string> collection = [];
}

public interface IMapCoreService : IService
{
    /// <summary>
    /// Removes all entities and components of the last map and creates the new entities. All features must be initialized after it.
    /// </summary>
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
