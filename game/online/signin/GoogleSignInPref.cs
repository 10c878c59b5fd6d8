using Wemble.Host;

namespace Wemble.Online;

public static class GoogleSignInPref
{
    const string Key = "google_sign_in";  // SAVE

    /// <summary>The cloud save is connected.</summary>
    public static bool IsSignedIn
    {
        get => Run.Current.Get<Prefs>().Int(Key) == 1;
        set
        {
            Run.Current.Get<Prefs>().Set(Key, value ? 1 : 0);
            Run.Current.Get<Prefs>().Save();
        }
    }
}
