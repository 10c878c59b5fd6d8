namespace Wemble.Foundation;

/// <summary>An object that the whole game can get from the <see cref="DependencyInjector"/>.</summary>
public interface IService;
