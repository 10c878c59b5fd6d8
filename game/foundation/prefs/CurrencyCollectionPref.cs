using Wemble.Host;

namespace Wemble.Foundation;

/// <summary>The player's event currency; it outlives the event. SAVE: the key name.</summary>
public static class CurrencyCollectionPref
{
    const string Key = "currency_collected_point";

    public static int CurrencyCollectedPoint
    {
        get => Run.Current.Get<Prefs>().Int(Key);
        set
        {
            Run.Current.Get<Prefs>().Set(Key, value);
            Run.Current.Get<Prefs>().Save();
        }
    }
}
