namespace Wemble.Foundation;

public interface ISystemRegistrationService : IService
{
    void Initialize();

    /// <summary>Makes and starts the systems it brings, but for those that are there already.</summary>
    void AddSystemInitializer(ISystemInitializer initializer);

    /// <summary>Systems that nobody else brought go with it.</summary>
    void RemoveSystemInitializer(ISystemInitializer initializer);
    ISystem[] GetAllSystems();
}

public sealed class SystemRegistrationService(EcsDataTransferObject state, IEntityManagementService entities,
    IComponentManagementService components, IDirtyManagementService dirty) : ISystemRegistrationService
{
    public void Initialize() => state.SystemsTable.Clear();

    public void AddSystemInitializer(ISystemInitializer initializer)
    {
        foreach (var kind in initializer.Systems)
            if (!state.SystemsTable.Keys.Any(s => s.GetType() == kind.Type)) Start(kind.Make(), initializer);
    }

    void Start(ISystem system, ISystemInitializer initializer)
    {
        var interests = system.GetInterestedComponentsType();
        foreach (var type in state.ComponentTypes)
            if (interests.Contains(type)) state.InterestsTable[type].Add(system);
        state.SystemsTable[system] = [initializer];
        system.StartSystem(entities, components, dirty);
    }

    public void RemoveSystemInitializer(ISystemInitializer initializer)
    {
        foreach (var (system, initializers) in state.SystemsTable.ToArray())
            if (initializers.Remove(initializer) && initializers.Count == 0) Forget(system);
    }

    void Forget(ISystem system)
    {
        state.SystemsTable.Remove(system);
        foreach (var interested in state.InterestsTable.Values) interested.Remove(system);
    }

    public ISystem[] GetAllSystems() => [.. state.SystemsTable.Keys];
}
