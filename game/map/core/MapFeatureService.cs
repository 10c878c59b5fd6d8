namespace Wemble.Map;

/// <summary>
/// A feature of the map's elements, such as movement. When the map is built, all registered features are initialized, in the order in
/// which they were registered.
/// </summary>
public interface IMapFeatureService : IService, ISystemInitializer
{
    /// <summary>Called when the map is built. The feature reads its configuration table again.</summary>
    void Initialize();
    void Destroy();
}

/// <summary>A feature that keeps state and rules. It doesn't know the scene objects.</summary>
public interface IFundamentalService : IMapFeatureService;

/// <summary>A feature that creates the scene objects, copies the elements' state to them, or reports touches on them.</summary>
public interface IEngineService : IMapFeatureService;

public interface IResettableMapService : IService
{
    /// <summary>Gives all elements the state that the feature's table says. Called when the map is built.</summary>
    void Reset();
}

public abstract class MapFeatureService(MapWorld world) : IMapFeatureService
{
    protected MapWorld World { get; } = world;

    /// <summary>
    /// The feature's systems. If several systems react to the same component, they run in the order in which they were added.
    /// </summary>
    public virtual IReadOnlyList<SystemKind> Systems => [];

    public virtual void Initialize()
    {
        AddComponents();
        World.Systems.AddSystemInitializer(this);
    }

    /// <summary>Gives the elements the components in which the feature keeps its state.</summary>
    protected virtual void AddComponents() { }

    public void Destroy() => World.Systems.RemoveSystemInitializer(this);

    protected static SystemKind SystemFrom<T>(Func<T> create) where T : ISystem => new(typeof(T), () => create());
}

/// <summary>A feature with its own configuration table.</summary>
public abstract class MapFeatureService<TRepository>(MapWorld world) : MapFeatureService(world)
    where TRepository : class, IMapFeatureRepository
{
    TRepository? repository;

    protected TRepository Repository =>
        repository ?? throw new InvalidOperationException($"{GetType().Name} is asked before the map is built.");

    public sealed override void Initialize()
    {
        repository = World.Config<TRepository>();
        repository.Initialize();
        base.Initialize();
    }
}

/// <summary>
/// Reacts to changed components. After a component of one of the given types was marked as changed, <see cref="Update"/> runs for its
/// element in the next physics step.
/// </summary>
public abstract class MapSystem(MapWorld world, params Type[] watchedComponents) : ISystem
{
    protected MapWorld World { get; } = world;

    public abstract void Update(Entity entity);

    Type[] ISystem.GetInterestedComponentsType() => watchedComponents;
    void ISystem.StartSystem(IEntityManagementService entities, IComponentManagementService components,
        IDirtyManagementService changedComponents) { }
    void ISystem.StopSystem() { }
}
