namespace Wemble.Online;

/// <summary>
/// Stores passwords, tokens and keys in <see cref="Prefs.Protected"/>, which is encrypted. Earlier versions of the game kept them in the
/// plain <see cref="Prefs"/>; they are moved when they are first read.
/// </summary>
static class Secrets
{
    static Prefs Prefs => Run.Current.Get<Prefs>();

    public static string Read(string key)
    {
        // If both stores have the text, the protected one counts.
        string? plainText = Prefs.TextOrNull(key);
        if (plainText != null) Write(key, Prefs.Protected.Text(key, plainText));
        return Prefs.Protected.Text(key);
    }

    public static void Write(string key, string value)
    {
        Prefs.Delete(key);
        Prefs.Protected.Set(key, value);
        Prefs.Save();
    }

    public static void Delete(string key)
    {
        Prefs.Delete(key);
        Prefs.Protected.Delete(key);
        Prefs.Save();
    }
}
