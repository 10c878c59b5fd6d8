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

    /// <summary>SAVE: the accounts that the game had here before, the longest ago first, each with its values by key.</summary>
    const string OthersKey = "other_accounts";

    /// <summary>Of more, the first without a garden at its server is forgotten.</summary>
    const int MostOthers = 5;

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
        if (JwtPrefs.SigninInfo.LoadUsername() != Older(JwtPrefs.UsernameKey)) return;
        CopyOlder();
        foreach (string key in OlderKeys) Secrets.Delete(key);
    }

    static void CopyOlder()
    {
        foreach (string key in OlderKeys.Where(key => !Prefs.Protected.Has(Here + key)).ToList()) Set(key, Older(key));
    }

    static List<Dictionary<string, string>> Others => RemoteEntry.Parse<List<Dictionary<string, string>>>(Text(OthersKey)) ?? [];

    /// <summary>How many accounts the game can try here.</summary>
    internal static int Count => 1 + Others.Count;

    /// <summary>
    /// The server doesn't know this account. Another one may have been started at its address, or an older backup: the account is kept for the day
    /// when its own server is back.
    /// </summary>
    /// <param name="takesNext">The one that has waited longest takes its place. Otherwise a new one is about to.</param>
    internal static void SetAside(bool takesNext = false)
    {
        if (!JwtPrefs.SigninInfo.HasSigninInfo()) return;
        if (IsOlderOneHere) CopyOlder();  // it may belong to a server elsewhere: for that one it stays as it is
        var others = Others;
        others.Add(NamesHere.Where(name => name != Here + OthersKey).ToDictionary(name => name[Here.Length..], name => Prefs.Protected.Text(name)));
        var next = takesNext ? others[0] : [];
        others.Remove(next);
        Leave();
        foreach (var (key, text) in next) Set(key, text);
        if (others.Count > MostOthers) others.Remove(others.Find(other => other.GetValueOrDefault(GoogleSignInPref.Key) != "1") ?? others[0]);
        Set(OthersKey, StoredJson.Write(others));
    }

    static List<string> NamesHere => [.. Prefs.Protected.Names.Where(name => name.StartsWith(Here, StringComparison.Ordinal))];

    /// <summary>The game gets a new account here, and forgets all that it had. Those at other servers stay.</summary>
    internal static void Leave()
    {
        if (IsOlderOneHere)
            foreach (string key in OlderKeys) Secrets.Delete(key);
        foreach (string name in NamesHere) Prefs.Protected.Delete(name);
        JwtPrefs.SigninInfo.SaveUsername("");  // nor does one without an address come back here
    }
}
