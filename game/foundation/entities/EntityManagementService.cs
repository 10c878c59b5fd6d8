namespace Wemble.Foundation;

/// <summary>Creates, finds and removes the entities of the map.</summary>
public interface IEntityManagementService : IService
{
    void CreateEntity(IEntityKey key);
    void RemoveEntity(IEntityKey key);
    void RemoveEntity(int index);
    Entity GetEntity(int index);
    Entity GetEntity(string name);
    Entity[] GetEntities();

    /// <summary>Removes all entities, components and systems.</summary>
    void ClearWorkSpace();
}

/// <summary>Keeps the entities in a pool. It grows when it is full, and never shrinks. An entity always stays in its slot.</summary>
public sealed class EntityManagementService(EcsDataTransferObject state) : IEntityManagementService
{
    static void Note(string line) => Run.Current.Note(line);

    public void CreateEntity(IEntityKey key)
    {
        int index = Array.FindIndex(state.EntitiesPool, e => e.IsFree);
        if (index < 0) index = GrowPool();
        string noComponents = new('0', state.ComponentTypes.Count);  // a character for each type: 1 if the entity has it, 0 if not
        state.EntitiesPool[index] = new(index, key, noComponents);

        // If several entities have the same name, the name stands for the one with the smallest index.
        string name = key.GetName();
        int indexOfNamesake = state.IndexesByName.GetValueOrDefault(name, index);
        state.IndexesByName[name] = Math.Min(index, indexOfNamesake);
    }

    /// <summary>Doubles the size of the pool.</summary>
    /// <returns>The index of the first new slot.</returns>
    int GrowPool()
    {
        int oldSize = state.EntitiesPool.Length;
        state.EntitiesPool = [.. state.EntitiesPool, .. Enumerable.Repeat(Entity.Free, oldSize)];
        foreach (var (type, components) in state.Components.ToArray())
        {
            var larger = components;
            Array.Resize(ref larger, state.EntitiesPool.Length);
            state.Components[type] = larger;
        }
        Note($"Entities pool size increased to {state.EntitiesPool.Length}");
        return oldSize;
    }

    public void RemoveEntity(IEntityKey key)
    {
        int index = Array.FindIndex(state.EntitiesPool, e => ReferenceEquals(e.Key, key));
        if (index >= 0) FreeSlot(index);
        Note(index >= 0 ? $"Entity removed: {key}" : "No such entity exists");
    }

    public void RemoveEntity(int index)
    {
        bool isLive = state.IsLive(index);
        if (isLive) FreeSlot(index);
        Note(isLive ? $"Entity at index {index} removed." : "No such entity exists at this index");
    }

    /// <summary>Removes an entity and its components, so that its slot can be used again.</summary>
    void FreeSlot(int index)
    {
        string name = state.EntitiesPool[index].Key!.GetName();
        state.EntitiesPool[index] = Entity.Free;
        state.IndexesByName.Remove(name);

        // If another entity has the same name, the name now stands for that one.
        int indexOfNamesake = Array.FindIndex(state.EntitiesPool, e => e.Key?.GetName() == name);
        if (indexOfNamesake >= 0) state.IndexesByName[name] = indexOfNamesake;
        foreach (var components in state.Components.Values) components[index] = null;
    }

    public Entity GetEntity(int index) =>
        state.IsLive(index) ? state.EntitiesPool[index] : throw new KeyNotFoundException("No such entity exists");

    public Entity GetEntity(string name) => Find(name) ?? throw new KeyNotFoundException($"No such entity name: {name} in the pool");

    public Entity GetEntity(IEntityKey key) => Find(key.GetName()) ?? throw new KeyNotFoundException($"No such key: {key} in the pool");

    Entity? Find(string name) => state.IndexesByName.TryGetValue(name, out int index) ? state.EntitiesPool[index] : null;

    public Entity[] GetEntities() => Array.FindAll(state.EntitiesPool, e => !e.IsFree);

    public void ClearWorkSpace()
    {
        Array.Fill(state.EntitiesPool, Entity.Free);
        state.IndexesByName.Clear();
        state.Components.Clear();
        state.InterestsTable.Clear();
        state.ComponentTypes.Clear();
        state.SystemsTable.Clear();
    }
}
