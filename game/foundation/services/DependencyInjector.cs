/*
 * Keeps the current injector in Shared and runs its start and end. Initialize must come before
 * services are requested.
 */
namespace Wemble.Foundation;

/// <summary>
/// Gives access to the run's services: <c>DependencyInjector.Instance!.GetDependency&lt;IConfigProviderService&gt;()</c>.
/// </summary>
public static class DependencyInjector
{
    public static IDependencyInjector? Instance { get => Shared<Main>.Get<IDependencyInjector>(); set => Shared<Main>.Put(value); }

    public static void Initialize(IDependencyInjector injector)
    {
        // Set first, so code run by injector.Initialize can already use Instance.
        Instance = injector;
        injector.Initialize();
    }

    public static void Destroy()
    {
        Instance?.Destroy();
        Instance = null;
    }
}
