using System.Security.Cryptography;

namespace Wemble.Shop;

/// <summary>
/// Tells each offer once in a session that the session is new, so that offers can count sessions. A session is one run of the game, from
/// its start to its end. SAVE: don't change the key name.
/// </summary>
public static class SOSessionManager
{
    const string SessionSaveKey = "SessionSaveKey";

    /// <summary>A random text that identifies this session. It is made when it is first needed.</summary>
    public static string SessionKey => Run.Current.Get<Session>().Key;

    /// <returns>True when it is first called for an offer in this session, and false from then on.</returns>
    public static bool NewSession(string id) => Run.Current.Get<Session>().CountedOffers.Add(id);

    sealed class Session
    {
        public string Key { get; }
        public HashSet<string> CountedOffers { get; } = [];

        public Session(Run run)
        {
            if (!SODatabase.InstallDate.IsSet) SODatabase.InstallDate.SetNow();  // the player's first session
            Key = Convert.ToBase64String(RandomNumberGenerator.GetBytes(16));
            run.Get<Prefs>().Encrypted.Set(SessionSaveKey, Key);
            run.Get<Prefs>().Save();
        }
    }
}
