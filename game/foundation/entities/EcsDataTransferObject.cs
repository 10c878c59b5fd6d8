namespace Wemble.Foundation;

/// <summary>The state that the entity services share. Only they write it.</summary>
public sealed class EcsDataTransferObject
{
    const int FirstLength = 2048;

    public Entity[] EntitiesPool { get; set; } = [.. Enumerable.Repeat(Entity.Free, FirstLength)];

    /// <summary>PERF: the map asks by name in every frame. Of two with one name, the earlier slot.</summary>
    public Dictionary<string, int> SlotsByName { get; } = [];

    /// <summary>By type, one place for each slot of the pool.</summary>
    public Dictionary<Type, IComponent?[]> Components { get; } = [];

    /// <summary>A type's place here is its character in every archetype.</summary>
    public List<Type> ComponentTypes { get; } = [];
    public Dictionary<Type, List<ISystem>> InterestsTable { get; } = [];

    /// <summary>Marked since the last round.</summary>
    public CustomQueue<DirtyPair> DirtyTableNextFrame { get; set; } = new();
    public CustomQueue<DirtyPair> DirtyTableCurrentFrame { get; set; } = new();

    /// <summary>Each system with those who brought it.</summary>
    public OrderedDictionary<ISystem, HashSet<ISystemInitializer>> SystemsTable { get; } = [];

    public bool IsInPool(int index) => index >= 0 && index < EntitiesPool.Length;
    public bool IsLive(int index) => IsInPool(index) && !EntitiesPool[index].IsFree;
}

/// <summary>A system that has to hear of an entity.</summary>
public readonly record struct DirtyPair(int Entity, ISystem System);
