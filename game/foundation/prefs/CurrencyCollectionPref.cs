namespace Wemble.Foundation;

/// <summary>
/// How much of the decoration event's currency the player has. It is kept after the event ends. SAVE: don't change the key name.
/// </summary>
public static class CurrencyCollectionPref
{
    const string Key = "currency_collected_point";

    public static int CurrencyCollectedPoint { get => Stored.Int(Key); set => Stored.Set(Key, value); }
}
