using Wemble.Foundation;
using Wemble.Host;

namespace Wemble.Map;

/// <summary>Makes this room's scenes, dialogs and services known to the run, and plugs them in.</summary>
static class MapSetup
{
    public static void Register(Run run)
    {
        using var here = run.Enter();
        var services = DependencyInjector.Instance!;
        var systems = services.GetDependency<ISystemRegistrationService>()!;
        // Two of them: the map prepares each service that it finds, and taps on the ground have their own.
        services.Bind(new InputService(systems));
        services.Bind(new InputService(systems));
    }
}
