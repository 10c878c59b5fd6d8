namespace Wemble.Level;

/// <summary>How much of the event's currency the level that is played may hold.</summary>
public sealed class CurrencyCollectionModel
{
    /// <summary>Collected and on the board together.</summary>
    public int MaxCount { get; set; }

    /// <summary>In percent, that a new tile carries some.</summary>
    public int Chance { get; set; }
}
