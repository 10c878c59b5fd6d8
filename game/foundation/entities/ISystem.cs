namespace Wemble.Foundation;

/// <summary>Reacts when a component that it is interested in was marked as changed.</summary>
public interface ISystem
{
    /// <summary>Once, right after it was made.</summary>
    void StartSystem(IEntityManagementService entities, IComponentManagementService components, IDirtyManagementService dirty);
    void StopSystem();
    void Update(Entity entity);
    Type[] GetInterestedComponentsType();
}

/// <summary>A feature that brings systems along. They live as long as one of those who brought them.</summary>
public interface ISystemInitializer
{
    IReadOnlyList<SystemKind> Systems { get; }
}

/// <summary>One kind of system, and how it is made. There is never a second one of a kind.</summary>
public readonly record struct SystemKind(Type Type, Func<ISystem> Make)
{
    public static SystemKind Of<T>() where T : ISystem, new() => new(typeof(T), () => new T());
}
