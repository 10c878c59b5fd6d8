namespace Wemble.Map;

/// <summary>What an element has of one feature.</summary>
public abstract class MapComponent : IComponent
{
    public int Lock { get; set; }
}

/// <summary>The entities of the map and the tables about them, as every feature needs them.</summary>
public sealed class MapWorld(IDependencyInjector services) : IService
{
    readonly IComponentManagementService components = services.GetDependency<IComponentManagementService>()!;
    readonly IDirtyManagementService dirty = services.GetDependency<IDirtyManagementService>()!;

    public IEntityManagementService Entities { get; } = services.GetDependency<IEntityManagementService>()!;
    public ISystemRegistrationService Systems { get; } = services.GetDependency<ISystemRegistrationService>()!;
    public IConfigProviderService Configs { get; } = services.GetDependency<IConfigProviderService>()!;

    public Entity[] All => Entities.GetEntities();

    /// <exception cref="KeyNotFoundException">There is no such element.</exception>
    public Entity this[string element] => Entities.GetEntity(element);

    public T Config<T>() where T : class, IConfig =>
        Configs.GetConfig<T>() ?? throw new InvalidOperationException($"{typeof(T).Name} is not loaded. Run the map's configuration job first.");

    public T? Find<T>(Entity entity) where T : class, IComponent => components.GetComponent<T>(entity.Index);

    public T Get<T>(Entity entity) where T : class, IComponent =>
        Find<T>(entity) ?? throw new InvalidOperationException($"'{entity.Name}' has no {typeof(T).Name}. Give it a row in that feature's table.");

    public T Get<T>(string element) where T : class, IComponent => Get<T>(this[element]);

    public IEnumerable<T> AllOf<T>(Entity entity) => components.GetAllComponents(entity.Index)!.OfType<T>();

    public T Add<T>(Entity entity) where T : class, IComponent, new() => Find<T>(entity) ?? components.AddComponent<T>(entity.Index);

    /// <param name="listedIn">Null: every element gets one.</param>
    public void Attach<T>(IMapFeatureRepository? listedIn = null) where T : class, IComponent, new()
    {
        foreach (var entity in All)
            if (listedIn?.Contains(entity.Name) ?? true) Add<T>(entity);
    }

    /// <summary>The systems that care hear of it in the next physics step.</summary>
    public void Mark<T>(Entity entity) where T : IComponent => dirty.SetDirty<T>(entity.Index);
    public void Mark(Type component, Entity entity) => dirty.SetDirty(component, entity.Index);

    /// <summary>The component, marked already: for whoever is about to write it.</summary>
    public T Change<T>(Entity entity) where T : class, IComponent
    {
        Mark<T>(entity);
        return Get<T>(entity);
    }

    public T Change<T>(string element) where T : class, IComponent => Change<T>(this[element]);
}
