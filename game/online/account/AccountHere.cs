using System.Globalization;

namespace Wemble.Online;

/// <summary>
/// Values of the player's account at the server that this run speaks to: name, tokens, cloud link. Each server has its own, so whoever comes
/// home from another one finds their account. SAVE: they lie in the protected store, under the server's address and the key.
/// </summary>
public static class AccountHere
{
    internal const string Mark = "at ";

    /// <summary>What earlier versions kept without an address.</summary>
    internal static readonly string[] OlderKeys = [JwtPrefs.UsernameKey, JwtPrefs.PasswordKey, JwtPrefs.CredentialsKey, GoogleSignInPref.Key, .. NakamaClientManager.SessionKeys];

    static Prefs Prefs => Run.Current.Get<Prefs>();

    /// <summary>Without the scheme: a server that learns https keeps its players.</summary>
    static string Here => $"{Mark}{ServerAddresses.Root.Authority}{ServerAddresses.Root.AbsolutePath} ";

    public static string Text(string key) => Prefs.Protected.TextOrNull(Here + key) ?? (IsOlderOneHere ? Older(key) : "");
    public static int Int(string key) => int.TryParse(Text(key), CultureInfo.InvariantCulture, out int number) ? number : 0;
    public static void Set(string key, int value) => Set(key, value.ToString(CultureInfo.InvariantCulture));

    public static void Set(string key, string value)
    {
        Prefs.Protected.Set(Here + key, value);
        Prefs.Save();
    }

    /// <summary>An account without an address is tried at the first server that has none of its own. One that doesn't know it gives the game another.</summary>
    static bool IsOlderOneHere => !Prefs.Protected.Has(Here + JwtPrefs.UsernameKey);

    static string Older(string key) => Secrets.Read(key) is { Length: > 0 } text ? text : Prefs.Has(key) ? $"{Prefs.Int(key)}" : "";

    /// <summary>This server knows the account: what was kept without an address is its own from now on.</summary>
    internal static void Confirm()
    {
        if (!IsOlderOneHere) return;
        foreach (string key in OlderKeys)
        {
            if (!Prefs.Protected.Has(Here + key)) Set(key, Older(key));
            Secrets.Delete(key);
        }
    }

    /// <summary>The game gets a new account here. Those at other servers stay.</summary>
    internal static void Leave()
    {
        if (IsOlderOneHere)
            foreach (string key in OlderKeys) Secrets.Delete(key);
        foreach (string name in Prefs.Protected.Names.Where(name => name.StartsWith(Here, StringComparison.Ordinal)).ToList()) Prefs.Protected.Delete(name);
    }
}
