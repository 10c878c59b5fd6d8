namespace Wemble.Map;

/// <summary>The state that one feature keeps for one element.</summary>
public abstract class MapComponent : IComponent
{
    public int Lock { get; set; }  // not used, but IComponent asks for it
}

/// <summary>Gives access to the map's entities (one for each element), their components and the configuration tables.</summary>
public sealed class MapWorld(IDependencyInjector services) : IService
{
    readonly IComponentManagementService components = services.GetDependency<IComponentManagementService>()!;
    readonly IDirtyManagementService changedComponents = services.GetDependency<IDirtyManagementService>()!;

    public IEntityManagementService Entities { get; } = services.GetDependency<IEntityManagementService>()!;
    public ISystemRegistrationService Systems { get; } = services.GetDependency<ISystemRegistrationService>()!;
    public IConfigProviderService Configs { get; } = services.GetDependency<IConfigProviderService>()!;

    public Entity[] All => Entities.GetEntities();

    /// <exception cref="KeyNotFoundException">No element has this name.</exception>
    public Entity this[string element] => Entities.GetEntity(element);

    public T Config<T>() where T : class, IConfig =>
        Configs.GetConfig<T>()
        ?? throw new InvalidOperationException($"{typeof(T).Name} is not loaded. Run the map's configuration job first.");

    /// <returns>The entity's component, or null if it has none of this type.</returns>
    public T? Find<T>(Entity entity) where T : class, IComponent => components.GetComponent<T>(entity.Index);

    /// <exception cref="InvalidOperationException">The entity has no component of this type.</exception>
    public T Get<T>(Entity entity) where T : class, IComponent =>
        Find<T>(entity)
        ?? throw new InvalidOperationException($"'{entity.Name}' has no {typeof(T).Name}. Give it a row in that feature's table.");

    public T Get<T>(string element) where T : class, IComponent => Get<T>(this[element]);

    /// <summary>All components of the entity that implement <typeparamref name="T"/>.</summary>
    public IEnumerable<T> AllOf<T>(Entity entity) => components.GetAllComponents(entity.Index)!.OfType<T>();

    /// <returns>The new component, or the one that the entity already has.</returns>
    public T Add<T>(Entity entity) where T : class, IComponent, new() => Find<T>(entity) ?? components.AddComponent<T>(entity.Index);

    public void AddToAll<T>() where T : class, IComponent, new()
    {
        foreach (var entity in All) Add<T>(entity);
    }

    /// <summary>Adds the component to the elements that have a row in the table.</summary>
    public void AddToListed<T>(IMapFeatureRepository table) where T : class, IComponent, new()
    {
        foreach (var entity in All)
        {
            if (table.Contains(entity.Name)) Add<T>(entity);
        }
    }

    /// <summary>
    /// Tells that the entity's component has changed. In the next physics step, all systems that watch this component run for the entity.
    /// </summary>
    public void MarkChanged<T>(Entity entity) where T : IComponent => changedComponents.SetDirty<T>(entity.Index);
    public void MarkChanged(Type component, Entity entity) => changedComponents.SetDirty(component, entity.Index);

    /// <summary>Returns the component so that the caller can change it, and marks it as changed.</summary>
    public T GetAndMarkChanged<T>(Entity entity) where T : class, IComponent
    {
        MarkChanged<T>(entity);
        return Get<T>(entity);
    }

    public T GetAndMarkChanged<T>(string element) where T : class, IComponent => GetAndMarkChanged<T>(this[element]);
}
