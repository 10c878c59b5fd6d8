namespace Wemble.Level;

/// <summary>How much of the running event's currency the player can collect in the current level.</summary>
public sealed class CurrencyCollectionModel
{
    /// <summary>The most that may be collected and lie on the board together.</summary>
    public int MaxCount { get; set; }

    /// <summary>The chance that a new tile carries one, in percent.</summary>
    public int Chance { get; set; }
}
