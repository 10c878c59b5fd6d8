namespace Wemble.Foundation;

public interface ISystemsUpdateManagementService : IService
{
    /// <summary>What is marked meanwhile waits.</summary>
    void PauseUpdatingSystems();
    void ResumeUpdatingSystems();
}

/// <summary>Tells the systems of the marked entities, once in a physics step.</summary>
public sealed class SystemsUpdateManagementService(EcsDataTransferObject state, IEntityManagementService entities) : Component, ISystemsUpdateManagementService
{
    bool isPaused;

    public void PauseUpdatingSystems() => isPaused = true;
    public void ResumeUpdatingSystems() => isPaused = false;

    protected override void PhysicsStep()
    {
        if (isPaused || state.DirtyTableNextFrame.Size == 0) return;
        // What is marked during this round has its turn in the next one.
        (state.DirtyTableCurrentFrame, state.DirtyTableNextFrame) = (state.DirtyTableNextFrame, state.DirtyTableCurrentFrame);
        while (state.DirtyTableCurrentFrame.Size > 0) Update(state.DirtyTableCurrentFrame.Dequeue());
    }

    /// <summary>An entity or system may be gone since it was marked. One that fails does not keep the others from their turn.</summary>
    void Update(DirtyPair pair)
    {
        if (!state.SystemsTable.ContainsKey(pair.System) || !state.IsLive(pair.Entity)) return;
        try { pair.System.Update(entities.GetEntity(pair.Entity)); }
        catch (Exception e) { Run.Report(e, $"{pair.System.GetType().Name}, entity {pair.Entity}"); }
    }
}
