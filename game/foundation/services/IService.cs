namespace Wemble.Foundation;

/// <summary>Something that the whole game may ask the <see cref="DependencyInjector"/> for.</summary>
public interface IService;
