namespace Wemble.Foundation;

/// <summary>A configuration that can be registered at <see cref="IConfigProviderService"/>.</summary>
public interface IConfig;

/// <summary>Holds the configurations of the run, from the content or from the server. They are found by their type.</summary>
public interface IConfigProviderService : IService
{
    /// <summary>Returns the first registered configuration of this type, class or interface. Null if there is none.</summary>
    IConfig? GetConfig(Type type);
    T? GetConfig<T>() where T : class, IConfig;

    /// <summary>Registers a configuration. It replaces a registered one of exactly the same type.</summary>
    void RegisterConfig(IConfig config);
    void UnRegisterConfigsOfType<T>() where T : IConfig;
    void UnRegisterConfig(IConfig config);
    void UnRegisterAll();
}

public sealed class ConfigProviderService : IConfigProviderService
{
    readonly List<IConfig> configs = [];

    public IConfig? GetConfig(Type type) => configs.Find(type.IsInstanceOfType);
    public T? GetConfig<T>() where T : class, IConfig => configs.OfType<T>().FirstOrDefault();

    public void RegisterConfig(IConfig config)
    {
        int index = configs.FindIndex(c => c.GetType() == config.GetType());
        if (index < 0) configs.Add(config);
        else configs[index] = config;
    }

    public void UnRegisterConfigsOfType<T>() where T : IConfig => configs.RemoveAll(c => c is T);
    public void UnRegisterConfig(IConfig config) => configs.RemoveAll(c => ReferenceEquals(c, config));
    public void UnRegisterAll() => configs.Clear();
}
