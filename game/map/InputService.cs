using Wemble.Foundation;

namespace Wemble.Map;

/// <summary>A feature of the map's elements; the map prepares and ends all it finds among the services.</summary>
public interface IMapFeatureService : IService, ISystemInitializer
{
    void Initialize();
    void Destroy();
}

/// <summary>Which elements of the map can be tapped.</summary>
public interface IInputService : IMapFeatureService;

public sealed class InputService(ISystemRegistrationService systems) : IInputService
{
    /// <summary>Taps are answered by the scene's own areas so far.</summary>
    public IReadOnlyList<SystemKind> Systems => [];

    public void Initialize() => systems.AddSystemInitializer(this);
    public void Destroy() => systems.RemoveSystemInitializer(this);
}
