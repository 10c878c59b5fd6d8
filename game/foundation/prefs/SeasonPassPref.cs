using System.Globalization;
using Wemble.Host;

namespace Wemble.Foundation;

/// <summary>Where the player stands in the season pass. SAVE: the key names, and the forms of the times.</summary>
public static class SeasonPassPref
{
    const string ActiveKey = "season_pass_active", StepsFinishedKey = "season_pass_steps_finished", ClaimedKey = "season_pass_event_claimed",
        StartingTaskKey = "season_pass_starting_task_show", VipKey = "season_pass_vip", TicketsAheadKey = "season_pass_tickets_ahead",
        StartKey = "season_pass_start_time", FinishKey = "season_pass_finished_time", StepKey = "season_pass_level_pas", PointKey = "season_pass_point",
        CollectedKey = "season_pass_collected_point", StackKey = "season_pass_times_reach_mega_prize_and_didnt_get_reward",
        MedalIntroKey = "season_pass_medal_intro_shown", CoreTutorialKey = "season_pass_shown_core_ui_tutorial",
        MainTutorialKey = "season_pass_shown_main_tutorial", FiveMovesTutorialKey = "season_pass_5_extra_move_tutorial",
        MedalsToShowKey = "season_pass_medals_count_to_show_in_meta", BoosterTimeKey = "season_pass_special_booster_last_time";
    const string VipReward = "season_pass_vip_reward_", FreeReward = "season_pass_free_reward_";

    static Prefs Prefs => Run.Current.Get<Prefs>();
    static Clock Clock => Run.Current.Clock;

    public static bool IsActive { get => Prefs.Int(ActiveKey) == 1; set => Store(ActiveKey, value); }
    public static bool IsStepsFinished { get => Prefs.Int(StepsFinishedKey) == 1; set => Store(StepsFinishedKey, value); }
    public static bool IsEventClaimed { get => Prefs.Int(ClaimedKey) == 1; set => Store(ClaimedKey, value); }
    public static bool IsStartingTaskShown { get => Prefs.Int(StartingTaskKey) == 1; set => Store(StartingTaskKey, value); }
    public static bool IsVIP { get => Prefs.Int(VipKey) == 1; set => Store(VipKey, value); }

    /// <summary>Paid when no season could take them: each opens a coming one.</summary>
    public static int TicketsAhead { get => Prefs.Int(TicketsAheadKey); set => Store(TicketsAheadKey, value); }

    /// <summary>Null while the player has joined no season.</summary>
    public static DateTimeOffset? StartTime { get => Moment(StartKey); set => StoreMoment(StartKey, value); }
    public static DateTimeOffset? FinishTime { get => Moment(FinishKey); set => StoreMoment(FinishKey, value); }

    public static int CurrentStep { get => Prefs.Int(StepKey); set => Store(StepKey, value); }
    public static int CurrentPoint { get => Prefs.Int(PointKey); set => Store(PointKey, value); }
    public static int CollectedPoint { get => Prefs.Int(CollectedKey); set => Store(CollectedKey, value); }
    public static int TimesReachMegaPrizeAndDidntGetReward { get => Prefs.Int(StackKey); set => Store(StackKey, value); }

    public static bool IsVipRewardClaimed(int step) => PlayerPrefHelper.GetBool(VipReward + step);
    public static void SetVipRewardClaimed(int step, bool isClaim) => Store(VipReward + step, isClaim);

    public static bool IsFreeRewardClaimed(int step) => PlayerPrefHelper.GetBool(FreeReward + step);
    public static void SetFreeRewardClaimed(int step, bool isClaim) => Store(FreeReward + step, isClaim);

    public static bool ShownMedalIntro => Prefs.Has(MedalIntroKey);
    public static void SetShownMedalIntro() => Store(MedalIntroKey, true);

    public static bool GetShownCoreUiTutorial() => Prefs.Has(CoreTutorialKey);
    public static void SetShownCoreUiTutorial() => Store(CoreTutorialKey, true);

    public static bool GetShownMainTutorial() => Prefs.Has(MainTutorialKey);
    public static void SetShownMainTutorial() => Store(MainTutorialKey, true);

    public static bool FiveExtraMoveTutorialShown { get => Prefs.Int(FiveMovesTutorialKey) == 1; set => Store(FiveMovesTutorialKey, value); }

    /// <summary>A portrait is owned for good, under its own key.</summary>
    public static bool GetProfilePicSnowSeason(string key) => Prefs.Has(key);
    public static void SetProfilePicSnowSeason(string key) => Store(key, true);

    /// <summary>Local time of the last card for five moves. The first reading starts this clock.</summary>
    public static DateTime LastTimeGetReward
    {
        get => DateTime.TryParse(Prefs.Text(BoosterTimeKey), CultureInfo.InvariantCulture, out var time) ? time : LastTimeGetReward = Clock.Now.DateTime;
        set
        {
            Prefs.Set(BoosterTimeKey, value.ToString(CultureInfo.InvariantCulture));
            Prefs.Save();
        }
    }

    /// <summary>All that belongs to one season of so many steps.</summary>
    public static void DeleteSeason(int steps)
    {
        foreach (string key in new[] { StartKey, FinishKey, MedalIntroKey, ActiveKey, StartingTaskKey, VipKey, StepKey, PointKey, CollectedKey,
            MainTutorialKey, MedalsToShowKey, StackKey, CoreTutorialKey, FiveMovesTutorialKey }) Prefs.Delete(key);
        for (int step = 0; step < steps; step++)
        {
            Prefs.Delete(VipReward + step);
            Prefs.Delete(FreeReward + step);
        }
        Prefs.Save();
    }

    static DateTimeOffset FileTimeStart => new(1601, 1, 1, 0, 0, 0, TimeSpan.Zero);

    static DateTimeOffset? Moment(string key) =>
        long.TryParse(Prefs.Text(key), CultureInfo.InvariantCulture, out long ticks) && ticks >= 0 && ticks < (DateTimeOffset.MaxValue - FileTimeStart).Ticks
            ? FileTimeStart.AddTicks(ticks) : null;

    static void StoreMoment(string key, DateTimeOffset? moment)
    {
        if (moment is { } time) Prefs.Set(key, (time - FileTimeStart).Ticks.ToString(CultureInfo.InvariantCulture));
        else Prefs.Delete(key);
        Prefs.Save();
    }

    static void Store(string key, bool value) => Store(key, value ? 1 : 0);

    static void Store(string key, int value)
    {
        Prefs.Set(key, value);
        Prefs.Save();
    }
}
