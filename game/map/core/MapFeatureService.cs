namespace Wemble.Map;

/// <summary>A feature of the map's elements. Each build of the map prepares all that it finds among the services, in their order.</summary>
public interface IMapFeatureService : IService, ISystemInitializer
{
    /// <summary>With the feature's table as it is registered now.</summary>
    void Initialize();
    void Destroy();
}

/// <summary>A feature that keeps state and rules, and knows nothing of what is drawn.</summary>
public interface IFundamentalService : IMapFeatureService;

/// <summary>A feature that carries state to the elements' scene objects, or touches back.</summary>
public interface IEngineService : IMapFeatureService;

public interface IResettableMapService : IService
{
    void Reset();
}

public abstract class MapFeatureService(MapWorld world) : IMapFeatureService
{
    protected MapWorld World { get; } = world;

    /// <summary>Systems that hear of the same mark run in the order in which they were brought.</summary>
    public virtual IReadOnlyList<SystemKind> Systems => [];

    public virtual void Initialize()
    {
        Attach();
        World.Systems.AddSystemInitializer(this);
    }

    /// <summary>Gives the elements the feature's components.</summary>
    protected virtual void Attach() { }

    public void Destroy() => World.Systems.RemoveSystemInitializer(this);

    protected static SystemKind Kind<T>(Func<T> make) where T : ISystem => new(typeof(T), () => make());
}

public abstract class MapFeatureService<TRepository>(MapWorld world) : MapFeatureService(world) where TRepository : class, IMapFeatureRepository
{
    TRepository? repository;

    protected TRepository Repository => repository ?? throw new InvalidOperationException($"{GetType().Name} is asked before the map is built.");

    public sealed override void Initialize()
    {
        repository = World.Config<TRepository>();
        repository.Initialize();
        base.Initialize();
    }
}

/// <summary>Runs for an element in the physics step after one of these components was marked.</summary>
public abstract class MapSystem(MapWorld world, params Type[] interests) : ISystem
{
    protected MapWorld World { get; } = world;

    public abstract void Update(Entity entity);

    Type[] ISystem.GetInterestedComponentsType() => interests;
    void ISystem.StartSystem(IEntityManagementService entities, IComponentManagementService components, IDirtyManagementService dirty) { }
    void ISystem.StopSystem() { }
}
