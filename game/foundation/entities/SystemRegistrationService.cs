namespace Wemble.Foundation;

/// <summary>Starts and removes the systems that features need.</summary>
public interface ISystemRegistrationService : IService
{
    /// <summary>Removes all systems.</summary>
    void Initialize();

    /// <summary>Creates and starts the systems that this feature needs, except those that are already running.</summary>
    void AddSystemInitializer(ISystemInitializer initializer);

    /// <summary>Removes the systems that were created for this feature.</summary>
    void RemoveSystemInitializer(ISystemInitializer initializer);
    ISystem[] GetAllSystems();
}

public sealed class SystemRegistrationService(EcsDataTransferObject state, IEntityManagementService entities,
    IComponentManagementService components, IDirtyManagementService changedComponents) : ISystemRegistrationService
{
    public void Initialize() => state.SystemsTable.Clear();

    public void AddSystemInitializer(ISystemInitializer initializer)
    {
        foreach (var kind in initializer.Systems)
        {
            bool isRunning = state.SystemsTable.Keys.Any(s => s.GetType() == kind.Type);
            if (!isRunning) Start(kind.Make(), initializer);
        }
    }

    void Start(ISystem system, ISystemInitializer initializer)
    {
        var interests = system.GetInterestedComponentsType();
        foreach (var (componentType, interestedSystems) in state.InterestsTable)
        {
            if (interests.Contains(componentType)) interestedSystems.Add(system);
        }
        state.SystemsTable[system] = initializer;  // when this initializer is removed, the system is removed too
        system.StartSystem(entities, components, changedComponents);
    }

    public void RemoveSystemInitializer(ISystemInitializer initializer)
    {
        foreach (var (system, creator) in state.SystemsTable.ToArray())
        {
            if (creator == initializer) Remove(system);
        }
    }

    void Remove(ISystem system)
    {
        state.SystemsTable.Remove(system);
        foreach (var interestedSystems in state.InterestsTable.Values) interestedSystems.Remove(system);
    }

    public ISystem[] GetAllSystems() => [.. state.SystemsTable.Keys];
}
