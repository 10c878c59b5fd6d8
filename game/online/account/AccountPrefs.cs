using System.Globalization;

namespace Wemble.Online;

/// <summary>
/// Stores the account that the game has at the current server: user name, tokens and whether the cloud save is connected. Each server
/// address has its own account, so a player who returns to an earlier server finds their account there again. Older versions of the game
/// stored only one account, without a server address: the legacy account. SAVE: don't change the names of the values in
/// <see cref="Prefs.Protected"/>. They consist of the server's address and the key.
/// </summary>
public static class AccountPrefs
{
    /// <summary>The names of all values that belong to a server begin with this.</summary>
    internal const string NamePrefix = "at ";

    /// <summary>The names of the legacy account's values.</summary>
    internal static readonly string[] LegacyKeys =
        [JwtPrefs.UsernameKey, JwtPrefs.PasswordKey, JwtPrefs.CredentialsKey, GoogleSignInPref.Key, .. NakamaClientManager.SessionKeys];

    /// <summary>
    /// Earlier accounts of the game at this server, the oldest first. Each is a dictionary of its values by key. SAVE: don't change this
    /// key.
    /// </summary>
    const string EarlierAccountsKey = "other_accounts";

    const int MaxEarlierAccounts = 5;

    static Prefs Prefs => Run.Current.Get<Prefs>();

    /// <summary>
    /// The names of the current server's values begin with this. It lacks "http" or "https", so players keep their accounts if a server
    /// changes that.
    /// </summary>
    static string ServerPrefix => $"{NamePrefix}{ServerAddresses.Root.Authority}{ServerAddresses.Root.AbsolutePath} ";

    public static string Text(string key)
    {
        string? text = Prefs.Protected.TextOrNull(ServerPrefix + key);
        if (text != null) return text;
        return UsesLegacyAccount ? LegacyText(key) : "";
    }

    public static int Int(string key) => int.TryParse(Text(key), CultureInfo.InvariantCulture, out int number) ? number : 0;
    public static void Set(string key, int value) => Set(key, value.ToString(CultureInfo.InvariantCulture));

    public static void Set(string key, string value)
    {
        Prefs.Protected.Set(ServerPrefix + key, value);
        Prefs.Save();
    }

    /// <summary>
    /// True if the game has no account of this server yet. It then tries the legacy account. If the server doesn't know that one, the game
    /// gets a new account.
    /// </summary>
    static bool UsesLegacyAccount => !Prefs.Protected.Has(ServerPrefix + JwtPrefs.UsernameKey);

    /// <summary>Stores an empty user name for this server. The game uses the legacy account only if no name is stored.</summary>
    static void StopUsingLegacyAccount() => JwtPrefs.SigninInfo.SaveUsername("");

    static string LegacyText(string key)
    {
        string text = Secrets.Read(key);
        if (text != "") return text;
        return Prefs.Has(key) ? $"{Prefs.Int(key)}" : "";  // GoogleSignInPref.Key was stored as a number
    }

    /// <summary>Called when the server has accepted the account. If it is the legacy account, it now becomes this server's.</summary>
    internal static void MoveLegacyAccountToThisServer()
    {
        if (JwtPrefs.SigninInfo.LoadUsername() != LegacyText(JwtPrefs.UsernameKey)) return;
        CopyLegacyAccountToThisServer();
        foreach (string key in LegacyKeys) Secrets.Delete(key);
    }

    static void CopyLegacyAccountToThisServer()
    {
        foreach (string key in LegacyKeys)
        {
            if (Prefs.Protected.Has(ServerPrefix + key)) continue;
            Set(key, LegacyText(key));
        }
    }

    static List<Dictionary<string, string>> EarlierAccounts =>
        RemoteEntry.Parse<List<Dictionary<string, string>>>(Text(EarlierAccountsKey)) ?? [];

    /// <summary>How many accounts the game can try at this server: the current one and the earlier ones.</summary>
    internal static int AccountCount => 1 + EarlierAccounts.Count;

    /// <summary>
    /// Moves the current account to the earlier ones, so that the caller can create a new one. The account is kept because the server may
    /// know it again later, for example when its data was restored.
    /// </summary>
    internal static void SetAccountAside()
    {
        if (!JwtPrefs.SigninInfo.HasSigninInfo()) return;
        ReplaceAccounts(current: [], earlier: CollectAccounts());
    }

    /// <summary>Makes the oldest account the current one. The previous one becomes the newest, so repeated calls reach all.</summary>
    internal static void SwitchToNextAccount()
    {
        if (!JwtPrefs.SigninInfo.HasSigninInfo()) return;
        var accounts = CollectAccounts();
        var oldest = accounts[0];
        accounts.RemoveAt(0);
        ReplaceAccounts(current: oldest, earlier: accounts);
    }

    /// <summary>All accounts that the game has at this server, the oldest first. The current account is the last.</summary>
    static List<Dictionary<string, string>> CollectAccounts()
    {
        if (UsesLegacyAccount) CopyLegacyAccountToThisServer();
        return [.. EarlierAccounts, ReadCurrentAccount()];
    }

    static void ReplaceAccounts(Dictionary<string, string> current, List<Dictionary<string, string>> earlier)
    {
        DeleteAccountsOfThisServer();
        foreach (var (key, text) in current) Set(key, text);

        // If there are too many, drop one that isn't connected to a cloud save.
        if (earlier.Count > MaxEarlierAccounts)
        {
            var withoutCloudSave = earlier.Find(account => account.GetValueOrDefault(GoogleSignInPref.Key) != "1");
            earlier.Remove(withoutCloudSave ?? earlier[0]);
        }
        Set(EarlierAccountsKey, StoredJson.Write(earlier));
    }

    /// <summary>The values of this server's current account, by their keys.</summary>
    static Dictionary<string, string> ReadCurrentAccount()
    {
        var allKeys = ValueNamesOfThisServer.Select(name => name[ServerPrefix.Length..]);
        var accountKeys = allKeys.Where(key => key != EarlierAccountsKey);
        return accountKeys.ToDictionary(key => key, key => Prefs.Protected.Text(ServerPrefix + key));
    }

    static List<string> ValueNamesOfThisServer =>
        [.. Prefs.Protected.Names.Where(name => name.StartsWith(ServerPrefix, StringComparison.Ordinal))];

    /// <summary>Deletes all accounts of this server from this computer. The accounts of other servers stay.</summary>
    internal static void DeleteAccountsOfThisServer()
    {
        if (UsesLegacyAccount)
        {
            foreach (string key in LegacyKeys) Secrets.Delete(key);
        }
        foreach (string name in ValueNamesOfThisServer) Prefs.Protected.Delete(name);
        StopUsingLegacyAccount();
    }
}
