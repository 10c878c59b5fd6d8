namespace Wemble.Foundation;

/// <summary>Hosts the delays of code that owns no component; it lives as long as the game.</summary>
public sealed class MethodTimeScheduler : Component;
