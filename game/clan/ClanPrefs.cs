namespace Wemble.Clan;

/// <summary>SAVE: the key names.</summary>
public static class ClanPrefs
{
    const string MainTutorial = "Clan_shown_main_tutorial", SettledFounding = "Clan_Settled_Founding_";

    static Prefs Prefs => Run.Current.Get<Prefs>();

    public static bool HasReceivedTeamJoiningReward { get => Stored.Bool("Clan_Has_Joined_A_Team_Before"); set => Stored.Set("Clan_Has_Joined_A_Team_Before", value); }
    public static bool ShowClanIntroPopupDone { get => Stored.Bool("Clan_show_intro_popup"); set => Stored.Set("Clan_show_intro_popup", value); }

    /// <summary>A founding was sent. Its coins are due if the team turns out to stand.</summary>
    public static bool IsFoundingUnpaid { get => Stored.Bool("Clan_Unpaid_Founding"); set => Stored.Set("Clan_Unpaid_Founding", value); }

    /// <summary>Its founder has paid for it, or founded it when nothing was due: rejoining it costs nothing.</summary>
    public static bool IsFoundingSettled(string team) => Stored.Has(SettledFounding + team);
    public static void SetFoundingSettled(string team) => Stored.Set(SettledFounding + team, true);

    public const string JoinTeamTutorial = "Clan_join_team_tutorial", SearchTeamTutorial = "Clan_search_team_tutorial", CreateTeamTutorial = "Clan_create_team_tutorial",
        ChoiceTeamNameTutorial = "Clan_choice_team_name_tutorial", ChoiceTeamStateTutorial = "Clan_choice_team_state_tutorial";

    /// <summary>Always false, since it deletes its key: the steps' own flags decide.</summary>
    public static bool GetShownMainTutorial()
    {
        Prefs.Delete(MainTutorial);
        return Prefs.Has(MainTutorial);
    }

    public static void SetShownMainTutorial() => Stored.Set(MainTutorial, true);

    /// <summary>What was sent and is not answered yet: it outlasts the game's end.</summary>
    public static T? Note<T>(string key) where T : class => Prefs.Encrypted.TextOrNull(key) is { } text ? RemoteEntry.Parse<T>(text) : null;

    public static void SetNote<T>(string key, T? note) where T : class
    {
        if (note == null) Prefs.Encrypted.Delete(key);
        else Prefs.Encrypted.Set(key, StoredJson.Write(note));
        Prefs.Save();
    }
}
