namespace Wemble.Shop;

/// <summary>
/// The list of payment gateways that the server has sent, as JSON. Empty if it has sent none. SAVE: don't change the key name.
/// </summary>
public static class IAPDeterminerConfigPrefs
{
    const string ConfigKey = "IAP-Determiner-Config-Key";

    public static string Config { get => Run.Current.Get<Prefs>().Text(ConfigKey); set => Stored.Set(ConfigKey, value); }
}
