namespace Wemble.Clan;

/// <summary>The stored values of the teams. SAVE: don't change the key names.</summary>
public static class ClanPrefs
{
    /// <summary>The keys of the tutorial's steps. True is stored when the step is done.</summary>
    public const string JoinTeamTutorial = "Clan_join_team_tutorial", SearchTeamTutorial = "Clan_search_team_tutorial",
        CreateTeamTutorial = "Clan_create_team_tutorial",
        ChoiceTeamNameTutorial = "Clan_choice_team_name_tutorial", ChoiceTeamStateTutorial = "Clan_choice_team_state_tutorial";

    const string MainTutorial = "Clan_shown_main_tutorial", PaidTeamPrefix = "Clan_Settled_Founding_";

    static Prefs Prefs => Run.Current.Get<Prefs>();

    /// <summary>Also true for players who have founded a team, because they don't get the reward.</summary>
    public static bool HasReceivedTeamJoiningReward
    {
        get => Stored.Bool("Clan_Has_Joined_A_Team_Before");
        set => Stored.Set("Clan_Has_Joined_A_Team_Before", value);
    }

    /// <summary>Whether the teams needn't be introduced any more.</summary>
    public static bool ShowClanIntroPopupDone
    {
        get => Stored.Bool("Clan_show_intro_popup");
        set => Stored.Set("Clan_show_intro_popup", value);
    }

    /// <summary>Whether the game has asked the server to create a team, and has yet to take the coins if that has worked.</summary>
    public static bool IsFoundingPending { get => Stored.Bool("Clan_Unpaid_Founding"); set => Stored.Set("Clan_Unpaid_Founding", value); }

    /// <summary>
    /// Whether nothing has to be paid for founding this team any more. Founders who leave it can come back without paying again.
    /// </summary>
    public static bool IsTeamPaid(string teamId) => Stored.Has(PaidTeamPrefix + teamId);
    public static void SetTeamPaid(string teamId) => Stored.Set(PaidTeamPrefix + teamId, true);

    /// <summary>Always false, because it deletes the key first. Which steps of the tutorial are shown depends on their own keys.</summary>
    public static bool GetShownMainTutorial()
    {
        Prefs.Delete(MainTutorial);
        return Prefs.Has(MainTutorial);
    }

    public static void SetShownMainTutorial() => Stored.Set(MainTutorial, true);

    /// <summary>Reads an object that was saved with <see cref="SetObject"/>. Null if there is none.</summary>
    public static T? GetObject<T>(string key) where T : class
    {
        string? json = Prefs.Encrypted.TextOrNull(key);
        return json == null ? null : RemoteEntry.Parse<T>(json);
    }

    public static void SetObject<T>(string key, T? value) where T : class
    {
        if (value == null) Prefs.Encrypted.Delete(key);
        else Prefs.Encrypted.Set(key, StoredJson.Write(value));
        Prefs.Save();
    }
}
