namespace Wemble.Foundation;

/// <summary>
/// The player's name and portrait, which many rooms show, and the values of the tournament that other rooms need. SAVE: don't change the
/// key names.
/// </summary>
public static class TournamentPref
{
    const string UsernameKey = "tournament_username", AvatarKey = "tournament_avatar";

    /// <summary>Null if the player hasn't chosen a name yet.</summary>
    public static string? Username { get => Stored.Text(UsernameKey); set => SetProfileValue(UsernameKey, value); }

    /// <summary>The key of the portrait. Null if the player hasn't chosen one yet.</summary>
    public static string? Avatar { get => Stored.Text(AvatarKey); set => SetProfileValue(AvatarKey, value); }

    static void SetProfileValue(string key, string? value)
    {
        if (value != Stored.Text(key)) GardenStamp.Renew();
        Stored.Set(key, value ?? "");
    }

    public static bool HasProfile => !string.IsNullOrWhiteSpace(Username) && !string.IsNullOrWhiteSpace(Avatar);

    /// <summary>The player's id at the tournament's server. "2" if the player has no id yet.</summary>
    public static string GetUserId()
    {
        string id = ABTestRepository.GetAdvertisementId();
        return id == "0000" ? "2" : id;  // "0000" stands for no id
    }

    /// <summary>The number of the player's next level in the tournament. The tournament has its own levels, counted from 1.</summary>
    public static int CurrentLevel
    {
        get => Stored.Count("tournament_current_level", 1);
        set => Stored.SetCount("tournament_current_level", value);
    }

    /// <summary>The number of the tournament level that the player last started.</summary>
    public static int LastLevelPlayed
    {
        get => Stored.Count("tournament_last_level_played", min: 1);
        set => Stored.SetCount("tournament_last_level_played", value, min: 1);
    }

    /// <summary>Which attempt at <see cref="LastLevelPlayed"/> the player is at. The first one is 1.</summary>
    public static int LastLevelPlayedCount
    {
        get => Stored.Count("tournament_last_level_played_count", min: 1);
        set => Stored.SetCount("tournament_last_level_played_count", value, min: 1);
    }

    /// <summary>How many levels of the current tournament the player has won at the first attempt.</summary>
    public static int CurrentGoldMedal
    {
        get => Stored.Count("tournament_current_gold_medal");
        set => Stored.SetCount("tournament_current_gold_medal", value);
    }

    /// <summary>The player's cups, as the server last reported them.</summary>
    public static int CurrentCup { get => Stored.Count("tournament_current_cup"); set => Stored.SetCount("tournament_current_cup", value); }
}
