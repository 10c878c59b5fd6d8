namespace Wemble.Foundation;

/// <summary>Adds components to the map's entities, finds them and removes them.</summary>
public interface IComponentManagementService : IService
{
    /// <summary>
    /// Returns the entity's component of this type. If it has none, a new one is added. The systems don't hear of it until the caller marks
    /// the component as changed (see <see cref="IDirtyManagementService.SetDirty{T}"/>).
    /// </summary>
    T AddComponent<T>(int entityIndex) where T : class, IComponent, new();
    void RemoveComponent<T>(int entityIndex) where T : class, IComponent;
    T? GetComponent<T>(int entityIndex) where T : class, IComponent;

    /// <summary>
    /// Returns one element for each known type of component, which is null if the entity has no such component. Returns null if there is no
    /// such entity.
    /// </summary>
    IComponent?[]? GetAllComponents(int entityIndex);
}

public sealed class ComponentManagementService(EcsDataTransferObject state, IDirtyManagementService changedComponents)
    : IComponentManagementService
{
    public T AddComponent<T>(int entityIndex) where T : class, IComponent, new()
    {
        if (!state.IsInPool(entityIndex))
        {
            throw new ArgumentOutOfRangeException(nameof(entityIndex),
                $"There is no entity with index: {entityIndex} to add the component of type: {typeof(T).Name} to it");
        }
        if (!state.Components.ContainsKey(typeof(T))) RegisterType(typeof(T));
        var components = state.Components[typeof(T)];
        if (components[entityIndex] is T existing)
        {
            Run.Current.Note($"There is still attached a component of this type {typeof(T).Name} to this entity");
            return existing;
        }
        var created = new T();
        components[entityIndex] = created;
        UpdateArchetype(typeof(T), entityIndex, hasComponent: true);
        return created;
    }

    /// <summary>Called when the first component of a type is added.</summary>
    void RegisterType(Type type)
    {
        // An entity's archetype has one character for each type. No entity has a component of the new type yet, so add a '0' to each.
        foreach (ref var entity in state.EntitiesPool.AsSpan())
        {
            if (!entity.IsFree) entity = entity with { Archetype = entity.Archetype + '0' };
        }
        state.Components[type] = new IComponent?[state.EntitiesPool.Length];
        state.ComponentTypes.Add(type);
        state.InterestsTable[type] = [.. state.SystemsTable.Keys.Where(s => s.GetInterestedComponentsType().Contains(type))];
    }

    void UpdateArchetype(Type type, int entityIndex, bool hasComponent)
    {
        int position = state.ComponentTypes.IndexOf(type);
        state.EntitiesPool[entityIndex] = state.EntitiesPool[entityIndex].WithArchetypeFlag(position, hasComponent);
    }

    public void RemoveComponent<T>(int entityIndex) where T : class, IComponent
    {
        var components = state.Components[typeof(T)];
        if (entityIndex >= components.Length)
        {
            Run.Current.Note($"There is no entity with index: {entityIndex} to remove its component of type: {typeof(T).Name}");
            return;
        }
        changedComponents.SetDirty<T>(entityIndex);  // before the removal, because SetDirty ignores components that don't exist
        UpdateArchetype(typeof(T), entityIndex, hasComponent: false);
        components[entityIndex] = null;
    }

    public T? GetComponent<T>(int entityIndex) where T : class, IComponent
    {
        if (!state.Components.TryGetValue(typeof(T), out var components)) return null;
        if (entityIndex >= components.Length)
        {
            throw new ArgumentOutOfRangeException(nameof(entityIndex),
                $"There is no entity with index: {entityIndex} to get its component of type: {typeof(T).Name}");
        }
        return (T?)components[entityIndex];
    }

    public IComponent?[]? GetAllComponents(int entityIndex) =>
        state.IsLive(entityIndex) ? [.. state.ComponentTypes.Select(type => state.Components[type][entityIndex])] : null;
}
