namespace Wemble.Foundation;

public sealed class DebugSockets
{
    /// <summary>An object for the developers' panel: its methods are buttons, its properties fields, <c>[Category]</c> groups them.</summary>
    public Socket<object> Options { get; } = new();
}
