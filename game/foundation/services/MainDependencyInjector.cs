using Wemble.Foundation.Serialization;

namespace Wemble.Foundation;

/// <summary>Holds the run's services, and creates those of this folder. Other rooms add theirs in their setups.</summary>
/// <param name="persistentObject">An object that exists as long as the game. It gets the services that are components.</param>
public sealed class MainDependencyInjector(SceneObject persistentObject) : IDependencyInjector
{
    readonly List<IService> services = [];

    public void Initialize()
    {
        Bind(new ConfigProviderService());

        // The services for the map's entities. They share one state.
        var state = new EcsDataTransferObject();
        var changedComponents = new DirtyManagementService(state);
        var entities = new EntityManagementService(state);
        var components = new ComponentManagementService(state, changedComponents);
        var systems = new SystemRegistrationService(state, entities, components, changedComponents);
        var updates = persistentObject.Add(new SystemsUpdateManagementService(state, entities));
        BindAll<IService>(changedComponents, entities, systems, updates, components);

        Bind(new SerializationUtilityService());
    }

    public void Bind<T>(T service) where T : IService => services.Add(service);

    public void BindAll<T>(params ReadOnlySpan<T> newServices) where T : IService
    {
        foreach (var service in newServices) Bind(service);
    }

    public T? GetDependency<T>() where T : class => services.OfType<T>().FirstOrDefault();
    public T[] GetAllDependencies<T>() where T : class => [.. services.OfType<T>()];

    /// <summary>Does nothing: the services exist until the run ends.</summary>
    public void Destroy() { }
}
