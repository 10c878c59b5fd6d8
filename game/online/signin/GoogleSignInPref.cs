namespace Wemble.Online;

public static class GoogleSignInPref
{
    internal const string Key = "google_sign_in";  // SAVE: don't change this key

    /// <summary>Whether the player has signed in, so that their garden is saved to the cloud.</summary>
    public static bool IsSignedIn { get => AccountPrefs.Int(Key) == 1; set => AccountPrefs.Set(Key, value ? 1 : 0); }

    /// <summary>
    /// Called when the server refuses to save this garden, because it isn't linked to the account any more. A badge on the account's button
    /// in the settings reminds the player to sign in again.
    /// </summary>
    internal static void Disconnect()
    {
        if (IsSignedIn) NakamaPrefs.SetIconNotif(true);
        IsSignedIn = false;
    }
}
