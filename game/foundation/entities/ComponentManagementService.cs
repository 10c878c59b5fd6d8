namespace Wemble.Foundation;

public interface IComponentManagementService : IService
{
    /// <summary>The one that is there, or a new one. Marks nothing: whoever adds it says what has changed.</summary>
    T AddComponent<T>(int entityIndex) where T : class, IComponent, new();
    void RemoveComponent<T>(int entityIndex) where T : class, IComponent;
    T? GetComponent<T>(int entityIndex) where T : class, IComponent;

    /// <summary>One place for each known type; null where there is no such entity.</summary>
    IComponent?[]? GetAllComponents(int entityIndex);
}

public sealed class ComponentManagementService(EcsDataTransferObject state, IDirtyManagementService dirty) : IComponentManagementService
{
    public T AddComponent<T>(int entityIndex) where T : class, IComponent, new()
    {
        if (!state.IsInPool(entityIndex))
            throw new ArgumentOutOfRangeException(nameof(entityIndex), $"There is no entity with index: {entityIndex} to add the component of type: {typeof(T).Name} to it");
        if (!state.Components.ContainsKey(typeof(T))) Register(typeof(T));
        var components = state.Components[typeof(T)];
        if (components[entityIndex] is T there)
        {
            Run.Current.Note($"There is still attached a component of this type {typeof(T).Name} to this entity");
            return there;
        }
        var made = new T();
        components[entityIndex] = made;
        MarkPresence(typeof(T), entityIndex, isThere: true);
        return made;
    }

    void Register(Type type)
    {
        foreach (ref var entity in state.EntitiesPool.AsSpan())
            if (!entity.IsFree) entity = entity with { Archetype = entity.Archetype + '0' };
        state.Components[type] = new IComponent?[state.EntitiesPool.Length];
        state.ComponentTypes.Add(type);
        state.InterestsTable[type] = [.. state.SystemsTable.Keys.Where(s => s.GetInterestedComponentsType().Contains(type))];
    }

    void MarkPresence(Type type, int index, bool isThere) =>
        state.EntitiesPool[index] = state.EntitiesPool[index].With(state.ComponentTypes.IndexOf(type), isThere);

    public void RemoveComponent<T>(int entityIndex) where T : class, IComponent
    {
        var components = state.Components[typeof(T)];
        if (entityIndex >= components.Length)
        {
            Run.Current.Note($"There is no entity with index: {entityIndex} to remove its component of type: {typeof(T).Name}");
            return;
        }
        dirty.SetDirty<T>(entityIndex);  // while it still has it: the systems must hear of the loss
        MarkPresence(typeof(T), entityIndex, isThere: false);
        components[entityIndex] = null;
    }

    public T? GetComponent<T>(int entityIndex) where T : class, IComponent
    {
        if (!state.Components.TryGetValue(typeof(T), out var components)) return null;
        return entityIndex < components.Length ? (T?)components[entityIndex]
            : throw new ArgumentOutOfRangeException(nameof(entityIndex), $"There is no entity with index: {entityIndex} to get its component of type: {typeof(T).Name}");
    }

    public IComponent?[]? GetAllComponents(int entityIndex) =>
        state.IsLive(entityIndex) ? [.. state.ComponentTypes.Select(type => state.Components[type][entityIndex])] : null;
}
