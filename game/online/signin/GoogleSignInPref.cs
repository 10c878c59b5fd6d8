namespace Wemble.Online;

public static class GoogleSignInPref
{
    const string Key = "google_sign_in";  // SAVE

    /// <summary>The cloud save is connected.</summary>
    public static bool IsSignedIn { get => Stored.Bool(Key); set => Stored.Set(Key, value); }
}
