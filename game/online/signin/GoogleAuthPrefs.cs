namespace Wemble.Online;

/// <summary>The player's account, as <see cref="GoogleAuthPrefs"/> stores it. The tokens are only kept in memory.</summary>
public sealed record UserGoogleAccountInfo
{
    // SAVE: don't rename the members, not even the misspelt one.
    public string? UserId, Email, AuthCode, IdToken, DispalyName, FamilyName;
    public Uri? ImageUrl;

    public override string ToString() => nameof(UserGoogleAccountInfo);
}

/// <summary>
/// Stores the account that the player has signed in with, for the session at the game server. The cloud save has a sign-in of its own, in
/// <see cref="GoogleSignInPref"/>. SAVE: don't change the key names.
/// </summary>
public static class GoogleAuthPrefs
{
    const string SignedInKey = "is_user_already_signed_in", DataKey = "user_google_data";

    static Prefs Prefs => Run.Current.Get<Prefs>();

    public static bool IsUserSignedIn() => Prefs.Int(SignedInKey) == 1;

    public static void SaveUserData(UserGoogleAccountInfo? info)
    {
        if (info == null) return;
        Prefs.Set(SignedInKey, 1);
        Prefs.Set(DataKey, StoredJson.Write(info with { AuthCode = null, IdToken = null }));
        Prefs.Save();
    }

    public static UserGoogleAccountInfo LoadUserData() => RemoteEntry.Parse<UserGoogleAccountInfo>(Prefs.Text(DataKey, "{}")) ?? new();

    public static void DeleteUserData()
    {
        Prefs.Delete(DataKey);
        Prefs.Set(SignedInKey, 0);
        Prefs.Save();
    }
}
