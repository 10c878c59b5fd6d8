namespace Wemble.Foundation;

/// <summary>Marks changed components of the map's entities.</summary>
public interface IDirtyManagementService : IService
{
    /// <summary>
    /// Marks a component of an entity as changed. In the next physics step, the systems that are interested in this type are updated with
    /// the entity. A system gets the entity only once, however many changes were marked.
    /// </summary>
    void SetDirty<T>(int entityIndex) where T : IComponent;

    void SetDirty(Type type, int entityIndex);
}

public sealed class DirtyManagementService(EcsDataTransferObject state) : IDirtyManagementService
{
    public void SetDirty<T>(int entityIndex) where T : IComponent => SetDirty(typeof(T), entityIndex);

    /// <summary>Marks a component as changed: in the next step, all systems that are interested in its type are updated.</summary>
    public void SetDirty(Type type, int entityIndex)
    {
        if (!state.IsInPool(entityIndex))
        {
            Run.Current.Note($"There is no entity with this index: {entityIndex}");
            return;
        }
        if (state.Components.GetValueOrDefault(type)?[entityIndex] == null) return;  // the entity has no such component
        foreach (var system in state.InterestsTable[type]) state.DirtyTableNextFrame.Enqueue(new(entityIndex, system));
    }
}
