namespace Wemble.Foundation;

/// <summary>How features add to the developers' panel.</summary>
public sealed class DebugSockets
{
    /// <summary>
    /// Objects whose members appear in the panel: methods as buttons, properties as fields. <c>[Category]</c> groups the members, and
    /// <see cref="OptionAttribute"/> describes them.
    /// </summary>
    public Socket<object> Options { get; } = new();

    /// <summary>Returns an action that opens the dialog for cheat codes, or null if this game has no such dialog.</summary>
    public Socket<Func<Action?>> CodeDialog { get; } = new();
}
