namespace Wemble.Foundation;

/// <summary>The code that reacts to changed components of entities.</summary>
public interface ISystem
{
    /// <summary>Called once, after the system was created.</summary>
    void StartSystem(IEntityManagementService entities, IComponentManagementService components, IDirtyManagementService changedComponents);

    /// <summary>Never called.</summary>
    void StopSystem();

    /// <summary>
    /// Called when a component of this entity has changed, if its type is one of <see cref="GetInterestedComponentsType"/>.
    /// </summary>
    void Update(Entity entity);
    Type[] GetInterestedComponentsType();
}

/// <summary>
/// A feature that needs systems. If several features need the same system, it belongs to the first of them, and is removed with that one.
/// </summary>
public interface ISystemInitializer
{
    IReadOnlyList<SystemKind> Systems { get; }
}

/// <summary>The type of a system, and a function that creates it. Of each type, only one system exists.</summary>
public readonly record struct SystemKind(Type Type, Func<ISystem> Make)
{
    public static SystemKind Of<T>() where T : ISystem, new() => new(typeof(T), () => new T());
}
