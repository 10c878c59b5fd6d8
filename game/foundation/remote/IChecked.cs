namespace Wemble.Foundation;

/// <summary>
/// A configuration that can check itself. If the server sends one with a fault, it is ignored like an unreadable one.
/// </summary>
public interface IChecked
{
    /// <summary>Returns a description of what is wrong, or null if the configuration can be used.</summary>
    string? FindFault();
}
