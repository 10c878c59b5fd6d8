namespace Wemble.Foundation;

/// <summary>
/// The data of the map's entity component system, which the services in this folder share. An entity is an element of the map, its
/// components hold its data, and systems react when components change. Only these services may change the data.
/// </summary>
public sealed class EcsDataTransferObject
{
    const int InitialPoolSize = 2048;

    /// <summary>All entities. An entity's index in the pool never changes. Unused slots contain <see cref="Entity.Free"/>.</summary>
    public Entity[] EntitiesPool { get; set; } = [.. Enumerable.Repeat(Entity.Free, InitialPoolSize)];

    /// <summary>
    /// The index of each entity by its name. If two entities have the same name, this is the smaller index. PERF: the map looks entities up
    /// in every frame.
    /// </summary>
    public Dictionary<string, int> IndexesByName { get; } = [];

    /// <summary>The components of each type. Each array has one element for each slot of the pool.</summary>
    public Dictionary<Type, IComponent?[]> Components { get; } = [];

    /// <summary>All known types of components. The index of a type is also its position in <see cref="Entity.Archetype"/>.</summary>
    public List<Type> ComponentTypes { get; } = [];

    /// <summary>For each type of component, the systems that are updated when such a component changes.</summary>
    public Dictionary<Type, List<ISystem>> InterestsTable { get; } = [];

    /// <summary>The updates for the next physics step. Changes are added here.</summary>
    public CustomQueue<DirtyPair> DirtyTableNextFrame { get; set; } = new();

    /// <summary>The remaining updates of the current physics step.</summary>
    public CustomQueue<DirtyPair> DirtyTableCurrentFrame { get; set; } = new();

    /// <summary>The running systems, each with the feature for which it was created.</summary>
    public OrderedDictionary<ISystem, ISystemInitializer> SystemsTable { get; } = [];

    public bool IsInPool(int index) => index >= 0 && index < EntitiesPool.Length;
    public bool IsLive(int index) => IsInPool(index) && !EntitiesPool[index].IsFree;
}

/// <summary>A system that has to be updated with an entity, because one of the entity's components has changed.</summary>
public readonly record struct DirtyPair(int EntityIndex, ISystem System);
