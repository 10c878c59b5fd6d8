namespace Wemble.Level;

/// <summary>How much of the running event's currency the player can collect in the current level.</summary>
public sealed class CurrencyCollectionModel
{
    /// <summary>The limit for one level. It counts the currency that the player has collected and the currency on the board.</summary>
    public int MaxCount { get; set; }

    /// <summary>The chance that a new tile carries currency, in percent.</summary>
    public int Chance { get; set; }
}
