using Wemble.Host;

namespace Wemble.LiveOps;

/// <summary>The player's name and portrait, chosen with the first tournament and shown everywhere. SAVE: the key names.</summary>
public static class TournamentPref
{
    const string UsernameKey = "tournament_username", AvatarKey = "tournament_avatar", LevelKey = "tournament_current_level";

    static Prefs Prefs => Run.Current.Get<Prefs>();

    /// <summary>Null until the player chose one.</summary>
    public static string? Username
    {
        get => Prefs.TextOrNull(UsernameKey);
        set => Save(UsernameKey, value);
    }

    public static string? Avatar
    {
        get => Prefs.TextOrNull(AvatarKey);
        set => Save(AvatarKey, value);
    }

    /// <summary>How far the player has come in the tournament, counted from 1.</summary>
    public static int CurrentLevel => Prefs.Int(LevelKey, 1);

    static void Save(string key, string? value)
    {
        Prefs.Set(key, value);
        Prefs.Save();
    }
}
