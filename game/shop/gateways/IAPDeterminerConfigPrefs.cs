namespace Wemble.Shop;

/// <summary>Which payment service the server wants: its JSON text, empty before it said so. SAVE: the key name.</summary>
public static class IAPDeterminerConfigPrefs
{
    const string ConfigKey = "IAP-Determiner-Config-Key";

    public static string Config { get => Run.Current.Get<Prefs>().Text(ConfigKey); set => Stored.Set(ConfigKey, value); }
}
