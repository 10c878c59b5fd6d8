using Wemble.Foundation.Serialization;

namespace Wemble.Foundation;

/// <summary>Builds the services of the ground floor by hand and binds them; the other rooms bind theirs in their setups.</summary>
/// <param name="persistentObject">Carries the services that live in frames; it outlasts all scenes.</param>
public sealed class MainDependencyInjector(SceneObject persistentObject) : IDependencyInjector
{
    readonly List<IService> services = [];

    public void Initialize()
    {
        Bind(new ConfigProviderService());

        var state = new EcsDataTransferObject();
        var dirty = new DirtyManagementService(state);
        var entities = new EntityManagementService(state);
        var components = new ComponentManagementService(state, dirty);
        var systems = new SystemRegistrationService(state, entities, components, dirty);
        var updates = persistentObject.Add(new SystemsUpdateManagementService(state, entities));
        BindAll<IService>(dirty, entities, systems, updates, components);

        Bind(new SerializationUtilityService());
    }

    public void Bind<T>(T service) where T : IService => services.Add(service);

    public void BindAll<T>(params ReadOnlySpan<T> many) where T : IService
    {
        foreach (var service in many) Bind(service);
    }

    public T? GetDependency<T>() where T : class => services.OfType<T>().FirstOrDefault();
    public T[] GetAllDependencies<T>() where T : class => [.. services.OfType<T>()];

    /// <summary>The services go with the run.</summary>
    public void Destroy() { }
}
