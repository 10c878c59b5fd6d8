namespace Wemble.Foundation;

/// <summary>The run's services, in the order in which they were bound.</summary>
public interface IDependencyInjector
{
    void Initialize();

    /// <summary>Each room binds its own services in its setup; look-ups go by the order of binding.</summary>
    void Bind<T>(T service) where T : IService;

    /// <summary>The first that is a <typeparamref name="T"/>: a class or any interface of it. Null where there is none.</summary>
    T? GetDependency<T>() where T : class;

    /// <summary>All that are; one that was bound twice comes twice.</summary>
    T[] GetAllDependencies<T>() where T : class;

    void Destroy();
}
