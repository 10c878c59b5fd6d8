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

/// <summary>Creates the entities of the elements each time the map is built.</summary>
public interface IMapCoreService : IService
{
    /// <summary>Also removes the old entities, components and systems, so all features must be initialized after it.</summary>
    void Initialize(MapElementRepository repository);
    bool IsInitialized();

    /// <summary>Only sets <see cref="IsDestroyed"/>. The entities stay.</summary>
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
