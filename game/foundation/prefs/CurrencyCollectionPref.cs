namespace Wemble.Foundation;

/// <summary>The player's event currency; it outlives the event. SAVE: the key name.</summary>
public static class CurrencyCollectionPref
{
    const string Key = "currency_collected_point";

    public static int CurrencyCollectedPoint { get => Stored.Int(Key); set => Stored.Set(Key, value); }
}
