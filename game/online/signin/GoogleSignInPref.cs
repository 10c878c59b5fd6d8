namespace Wemble.Online;

public static class GoogleSignInPref
{
    internal const string Key = "google_sign_in";  // SAVE

    /// <summary>The cloud save is connected.</summary>
    public static bool IsSignedIn { get => AccountHere.Int(Key) == 1; set => AccountHere.Set(Key, value ? 1 : 0); }

    /// <summary>The server keeps this garden no longer: the settings get their mark, and there the player can sign in anew.</summary>
    internal static void Lose()
    {
        if (IsSignedIn) NakamaPrefs.SetIconNotif(true);
        IsSignedIn = false;
    }
}
