namespace Wemble.Foundation;

/// <summary>A configuration that features find by its type.</summary>
public interface IConfig;

/// <summary>One place for all configurations of the run, wherever they came from: content, or the server.</summary>
public interface IConfigProviderService : IService
{
    /// <summary>The first one that is of the type, a subclass or an interface of it; null where there is none.</summary>
    IConfig? GetConfig(Type type);
    T? GetConfig<T>() where T : class, IConfig;

    /// <summary>Takes the place of the one of exactly the same type.</summary>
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
        int known = configs.FindIndex(c => c.GetType() == config.GetType());
        if (known < 0) configs.Add(config);
        else configs[known] = config;
    }

    public void UnRegisterConfigsOfType<T>() where T : IConfig => configs.RemoveAll(c => c is T);
    public void UnRegisterConfig(IConfig config) => configs.RemoveAll(c => ReferenceEquals(c, config));
    public void UnRegisterAll() => configs.Clear();
}
