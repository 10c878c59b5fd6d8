using Wemble.Host;

namespace Wemble.Foundation;

/// <summary>How the tournament stands, and the player's name and portrait, which are shown everywhere. SAVE: the key names.</summary>
public static class TournamentPref
{
    const string UsernameKey = "tournament_username", AvatarKey = "tournament_avatar";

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

    /// <summary>Counted by the tournament itself, from 1.</summary>
    public static int CurrentLevel { get => Prefs.Int("tournament_current_level", 1); set => Save("tournament_current_level", value); }
    public static int LastLevelPlayed { get => Prefs.Int("tournament_last_level_played", 1); set => Save("tournament_last_level_played", value); }

    /// <summary>Which try at that level this is.</summary>
    public static int LastLevelPlayedCount { get => Prefs.Int("tournament_last_level_played_count", 1); set => Save("tournament_last_level_played_count", value); }
    public static int CurrentGoldMedal { get => Prefs.Int("tournament_current_gold_medal"); set => Save("tournament_current_gold_medal", value); }
    public static int CurrentCup { get => Prefs.Int("tournament_current_cup"); set => Save("tournament_current_cup", value); }

    static void Save(string key, int value)
    {
        Prefs.Set(key, value);
        Prefs.Save();
    }

    static void Save(string key, string? value)
    {
        Prefs.Set(key, value);
        Prefs.Save();
    }
}
