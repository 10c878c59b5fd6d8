namespace Wemble.Foundation;

/// <summary>Holds the run's services. They are found by their class or interface.</summary>
public interface IDependencyInjector
{
    void Initialize();

    /// <summary>Adds a service. Each room adds its own services in its setup.</summary>
    void Bind<T>(T service) where T : IService;

    /// <summary>
    /// Returns the first service that is a <typeparamref name="T"/>, in the order of <see cref="Bind"/>. Null if there is none.
    /// </summary>
    T? GetDependency<T>() where T : class;

    /// <summary>Returns all services that are a <typeparamref name="T"/>. A service that was added twice is returned twice.</summary>
    T[] GetAllDependencies<T>() where T : class;

    void Destroy();
}
