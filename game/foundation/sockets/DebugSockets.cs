namespace Wemble.Foundation;

public sealed class DebugSockets
{
    /// <summary>An object for the developers' panel: its methods are buttons, its properties fields, <c>[Category]</c> groups them, <see cref="OptionAttribute"/> explains them.</summary>
    public Socket<object> Options { get; } = new();

    /// <summary>Answers how the hidden dialog is opened; null: this game has none.</summary>
    public Socket<Func<Action?>> CodeDialog { get; } = new();
}
