using Wemble.Host;

namespace Wemble.Foundation;

/// <summary>What other rooms know of the tournament, and the player's name and portrait, which are shown everywhere. SAVE: the key names.</summary>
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

    public static bool HasProfile => !string.IsNullOrWhiteSpace(Username) && !string.IsNullOrWhiteSpace(Avatar);

    /// <summary>Who the player is to the tournament's server.</summary>
    public static string GetUserId() => ABTestRepository.GetAdvertisementId() is var id and not "0000" ? id : "2";

    /// <summary>Counted by the tournament itself, from 1.</summary>
    public static int CurrentLevel { get => Prefs.Int("tournament_current_level", 1); set => Save("tournament_current_level", value); }
    public static int LastLevelPlayed { get => Prefs.Int("tournament_last_level_played", 1); set => Save("tournament_last_level_played", value, least: 1); }

    /// <summary>Which try at that level this is.</summary>
    public static int LastLevelPlayedCount
    {
        get => Prefs.Int("tournament_last_level_played_count", 1);
        set => Save("tournament_last_level_played_count", value, least: 1);
    }

    public static int CurrentGoldMedal { get => Prefs.Int("tournament_current_gold_medal"); set => Save("tournament_current_gold_medal", value); }

    /// <summary>As the server last said.</summary>
    public static int CurrentCup { get => Prefs.Int("tournament_current_cup"); set => Save("tournament_current_cup", value); }

    static void Save(string key, int value, int least = 0)
    {
        Prefs.Set(key, Math.Max(least, value));
        Prefs.Save();
    }

    static void Save(string key, string? value)
    {
        Prefs.Set(key, value);
        Prefs.Save();
    }
}
