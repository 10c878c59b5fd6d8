using System.Reflection;

namespace Wemble.Online;

/// <summary>
/// The part of the cloud save with the tutorials that the player has seen, and the player's name. SAVE: don't change the fields, their
/// order or their keys.
/// </summary>
public sealed class TutorialDataMarshal : IDataMarshal<TutorialDataMarshal>
{
    /// <summary>The name of the stored value from which the field is copied.</summary>
    [AttributeUsage(AttributeTargets.Field)]
    sealed class KeyAttribute(string name) : Attribute
    {
        public string Name => name;
    }

    [Key("Tutorial_Meta_Part1")] public int TutorialMetaPart1;
    [Key("Tutorial_Meta_New_Task")] public int TutorialMetaNewTask;
    [Key("Tutorial_Meta_TaskManager")] public int TutorialMetaTaskManager;
    [Key("Tutorial_Meta_Do_Task")] public int TutorialMetaDoTask;
    [Key("Tutorial_Meta_TaskMangerIcon")] public int TutorialMetaTaskMangerIcon;
    [Key("Tutorial_Meta_Done")] public int TutorialMetaDone;
    [Key("Tutorial_Meta_Rocket_Popup")] public int TutorialMetaRocketPopup;
    [Key("Tutorial_Meta_Bomb_Popup")] public int TutorialMetaBombPopup;
    [Key("Tutorial_Meta_Pinwheel_Popup")] public int TutorialMetaPinwheelPopup;
    [Key("Tutorial_Meta_Trowel_Popup")] public int TutorialMetaTrowelPopup;
    [Key("Tutorial_Meta_Rake_Popup")] public int TutorialMetaRakePopup;
    [Key("Tutorial_Meta_Waterpipe_Popup")] public int TutorialMetaWaterpipePopup;
    [Key("Tutorial_Meta_Sunflower")] public int TutorialMetaSunflower;
    [Key("Tutorial_Meta_HotStreak")] public int TutorialMetaHotStreak;
    [Key("Clan_shown_main_tutorial")] public int ClanShownMainTutorial;
    [Key("Clan_join_team_tutorial")] public int ClanJoinTeamTutorialDone;
    [Key("Clan_search_team_tutorial")] public int ClanSearchTeamTutorial;
    [Key("Clan_create_team_tutorial")] public int ClanCreateTeamTutorial;
    [Key("Clan_choice_team_name_tutorial")] public int ClanChoiceTeamNameTutorial;
    [Key("Clan_choice_team_state_tutorial")] public int ClanChoiceTeamStateTutorial;
    [Key("Clan_show_intro_popup")] public int ClanShowIntroPopup;
    [Key("Clan_Has_Joined_A_Team_Before")] public int ClanHasJoinedATeamBefore;
    public string? UserName;

    static Prefs Prefs => Run.Current.Get<Prefs>();

    static IEnumerable<(FieldInfo Field, string Key)> FieldsWithKeys =>
        from member in typeof(TutorialDataMarshal).GetFields()
        let key = member.GetCustomAttribute<KeyAttribute>()
        where key != null
        select (member, key.Name);

    public string GetKey() => nameof(TutorialDataMarshal);

    public Task<TutorialDataMarshal> BackupData()
    {
        foreach (var (field, key) in FieldsWithKeys) field.SetValue(this, Prefs.Int(key));
        UserName = GeneralSettingPref.IsUsernameSet() ? TournamentPref.Username : null;
        return Task.FromResult(this);
    }

    public Task RestoreData(TutorialDataMarshal data)
    {
        foreach (var (field, key) in FieldsWithKeys) Prefs.Set(key, (int)field.GetValue(data)!);
        TournamentPref.Username = data.UserName;
        return Task.CompletedTask;
    }
}
