namespace Wemble.Foundation;

/// <summary>
/// A component that exists as long as the game. Code without a component of its own can use it for <see cref="HostExtention"/>'s delays.
/// </summary>
public sealed class MethodTimeScheduler : Component;
