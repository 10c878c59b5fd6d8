using System.Security.Cryptography;

namespace Wemble.Shop;

/// <summary>Offers count the times that the game was opened: each has a key of its own. SAVE: the key name.</summary>
public static class SOSessionManager
{
    const string SessionSaveKey = "SessionSaveKey";

    /// <summary>Made when first asked for in a run.</summary>
    public static string SessionKey => Run.Current.Get<Session>().Key;

    /// <summary>True once in a run for each offer.</summary>
    public static bool NewSession(string id) => Run.Current.Get<Session>().Counted.Add(id);

    sealed class Session
    {
        public string Key { get; }
        public HashSet<string> Counted { get; } = [];

        public Session(Run run)
        {
            if (!SODatabase.InstallDate.IsThere) SODatabase.InstallDate.SetNow();
            Key = Convert.ToBase64String(RandomNumberGenerator.GetBytes(16));
            run.Get<Prefs>().Encrypted.Set(SessionSaveKey, Key);
            run.Get<Prefs>().Save();
        }
    }
}
