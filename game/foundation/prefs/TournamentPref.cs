namespace Wemble.Foundation;

/// <summary>What other rooms know of the tournament, and the player's name and portrait, which are shown everywhere. SAVE: the key names.</summary>
public static class TournamentPref
{
    const string UsernameKey = "tournament_username", AvatarKey = "tournament_avatar";

    /// <summary>Null until the player chose one.</summary>
    public static string? Username { get => Stored.Text(UsernameKey); set => Choose(UsernameKey, value); }

    public static string? Avatar { get => Stored.Text(AvatarKey); set => Choose(AvatarKey, value); }

    static void Choose(string key, string? value)
    {
        if (value != Stored.Text(key)) GardenStamp.Renew();
        Stored.Set(key, value ?? "");
    }

    public static bool HasProfile => !string.IsNullOrWhiteSpace(Username) && !string.IsNullOrWhiteSpace(Avatar);

    /// <summary>Who the player is to the tournament's server.</summary>
    public static string GetUserId() => ABTestRepository.GetAdvertisementId() is var id and not "0000" ? id : "2";

    /// <summary>Counted by the tournament itself, from 1.</summary>
    public static int CurrentLevel { get => Stored.Count("tournament_current_level", 1); set => Stored.SetCount("tournament_current_level", value); }
    public static int LastLevelPlayed { get => Stored.Count("tournament_last_level_played", min: 1); set => Stored.SetCount("tournament_last_level_played", value, min: 1); }

    /// <summary>Which try at that level this is.</summary>
    public static int LastLevelPlayedCount
    {
        get => Stored.Count("tournament_last_level_played_count", min: 1);
        set => Stored.SetCount("tournament_last_level_played_count", value, min: 1);
    }

    public static int CurrentGoldMedal { get => Stored.Count("tournament_current_gold_medal"); set => Stored.SetCount("tournament_current_gold_medal", value); }

    /// <summary>As the server last said.</summary>
    public static int CurrentCup { get => Stored.Count("tournament_current_cup"); set => Stored.SetCount("tournament_current_cup", value); }
}
