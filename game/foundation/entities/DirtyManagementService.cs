namespace Wemble.Foundation;

public interface IDirtyManagementService : IService
{
    /// <summary>The entity's component has changed: whoever is interested hears of it in the next physics step, once.</summary>
    void SetDirty<T>(int entityIndex) where T : IComponent;
    void SetDirty(Type type, int entityIndex);
}

public sealed class DirtyManagementService(EcsDataTransferObject state) : IDirtyManagementService
{
    public void SetDirty<T>(int entityIndex) where T : IComponent => SetDirty(typeof(T), entityIndex);

    public void SetDirty(Type type, int entityIndex)
    {
        if (!state.IsInPool(entityIndex))
        {
            Run.Current.Note($"There is no entity with this index: {entityIndex}");
            return;
        }
        if (state.Components.GetValueOrDefault(type)?[entityIndex] == null) return;
        foreach (var system in state.InterestsTable[type]) state.DirtyTableNextFrame.Enqueue(new(entityIndex, system));
    }
}
