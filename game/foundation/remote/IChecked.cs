namespace Wemble.Foundation;

/// <summary>A configuration that can be well formed and still of no use. From the server, such a one counts as unreadable.</summary>
public interface IChecked
{
    /// <summary>What is wrong with it; null: nothing.</summary>
    string? FindFault();
}
