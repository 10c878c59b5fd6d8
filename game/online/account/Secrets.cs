namespace Wemble.Online;

/// <summary>Texts of the protected store. What an earlier version kept in the plain one moves over when it is first read.</summary>
static class Secrets
{
    static Prefs Prefs => Run.Current.Get<Prefs>();

    public static string Read(string key)
    {
        if (Prefs.TextOrNull(key) is { } plain) Write(key, Prefs.Protected.Text(key, plain));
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
