namespace Wemble.Foundation;

/// <summary>Updates the systems when components have changed.</summary>
public interface ISystemsUpdateManagementService : IService
{
    /// <summary>Stops the updates. Changes that are marked during the pause are handled after it.</summary>
    void PauseUpdatingSystems();
    void ResumeUpdatingSystems();
}

/// <summary>In each physics step, updates the systems for all components that were marked as changed since the last one.</summary>
public sealed class SystemsUpdateManagementService(EcsDataTransferObject state, IEntityManagementService entities)
    : Component, ISystemsUpdateManagementService
{
    bool isPaused;

    public void PauseUpdatingSystems() => isPaused = true;
    public void ResumeUpdatingSystems() => isPaused = false;

    protected override void PhysicsStep()
    {
        if (isPaused || state.DirtyTableNextFrame.Size == 0) return;
        // Swap the queues: changes that the systems mark during these updates are handled in the next step.
        (state.DirtyTableCurrentFrame, state.DirtyTableNextFrame) = (state.DirtyTableNextFrame, state.DirtyTableCurrentFrame);
        while (state.DirtyTableCurrentFrame.Size > 0) Update(state.DirtyTableCurrentFrame.Dequeue());
    }

    /// <summary>Updates one system. If it throws an exception, that is reported, and the other systems are still updated.</summary>
    void Update(DirtyPair pair)
    {
        // The system or the entity may have been removed since the change was marked.
        if (!state.SystemsTable.ContainsKey(pair.System) || !state.IsLive(pair.EntityIndex)) return;
        try { pair.System.Update(entities.GetEntity(pair.EntityIndex)); }
        catch (Exception e) { Run.Report(e, $"{pair.System.GetType().Name}, entity {pair.EntityIndex}"); }
    }
}
