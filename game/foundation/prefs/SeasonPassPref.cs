namespace Wemble.Foundation;

/// <summary>
/// The player's progress in the season pass. Medals, which the player wins in levels, lead from step to step, and each step has gifts.
/// "VIP" is the golden track, whose gifts need a paid ticket. SAVE: don't change the key names or the formats of the times.
/// </summary>
public static class SeasonPassPref
{
    const string ActiveKey = "season_pass_active";
    const string StepsFinishedKey = "season_pass_steps_finished";
    const string ClaimedKey = "season_pass_event_claimed";
    const string StartingTaskKey = "season_pass_starting_task_show";
    const string VipKey = "season_pass_vip";
    const string StartKey = "season_pass_start_time";
    const string FinishKey = "season_pass_finished_time";
    const string StepKey = "season_pass_level_pas";
    const string PointKey = "season_pass_point";
    const string CollectedKey = "season_pass_collected_point";
    const string MissedPrizesKey = "season_pass_times_reach_mega_prize_and_didnt_get_reward";
    const string MedalIntroKey = "season_pass_medal_intro_shown";
    const string CoreTutorialKey = "season_pass_shown_core_ui_tutorial";
    const string MainTutorialKey = "season_pass_shown_main_tutorial";
    const string FiveMovesTutorialKey = "season_pass_5_extra_move_tutorial";
    const string MedalsToShowKey = "season_pass_medals_count_to_show_in_meta";  // only in saves of older versions
    const string BoosterTimeKey = "season_pass_special_booster_last_time";

    /// <summary>The key of the gifts that the player keeps after the season: guests for the garden, and a portrait.</summary>
    public const string KeepsakesKey = "season_pass_keepsakes";

    // Each key consists of one of these two prefixes and the number of the step.
    const string VipRewardPrefix = "season_pass_vip_reward_";
    const string FreeRewardPrefix = "season_pass_free_reward_";

    static Prefs Prefs => Run.Current.Get<Prefs>();

    public static bool IsActive { get => Stored.Bool(ActiveKey); set => Stored.Set(ActiveKey, value); }

    /// <summary>Whether a finished season was already reported. Only the first one is.</summary>
    public static bool IsStepsFinished { get => Stored.Bool(StepsFinishedKey); set => Stored.Set(StepsFinishedKey, value); }

    /// <summary>Whether the player has got the remaining prizes of the season that has ended.</summary>
    public static bool IsEventClaimed { get => Stored.Bool(ClaimedKey); set => Stored.Set(ClaimedKey, value); }

    /// <summary>Whether the season's first scene has played. Levels give medals only after it.</summary>
    public static bool IsStartingTaskShown { get => Stored.Bool(StartingTaskKey); set => Stored.Set(StartingTaskKey, value); }
    public static bool IsVIP { get => Stored.Bool(VipKey); set => Stored.Set(VipKey, value); }

    /// <summary>When the season began. Null if the player hasn't joined one.</summary>
    public static DateTimeOffset? StartTime { get => Stored.PastTime(StartKey); set => Stored.Set(StartKey, value); }
    public static DateTimeOffset? FinishTime { get => Stored.EndTime(FinishKey, MaxSeasonLength); set => Stored.Set(FinishKey, value); }

    /// <summary>
    /// The longest time that a season can last. A <see cref="FinishTime"/> further in the future comes from a wrong clock and is corrected.
    /// </summary>
    public static TimeSpan MaxSeasonLength
    {
        get => Run.Current.Get<LengthLimit>().Value;
        set => Run.Current.Get<LengthLimit>().Value = value;
    }

    sealed class LengthLimit
    {
        public TimeSpan Value { get; set; } = TimeSpan.FromDays(366);
    }

    public static int CurrentStep { get => Stored.Count(StepKey); set => Stored.Set(StepKey, value); }

    /// <summary>Medals in the progress bar towards the next step.</summary>
    public static int CurrentPoint { get => Stored.Count(PointKey); set => Stored.Set(PointKey, value); }

    /// <summary>Medals that the player has won and that aren't in the progress bar yet.</summary>
    public static int CollectedPoint { get => Stored.Count(CollectedKey); set => Stored.Set(CollectedKey, value); }
    public static int TimesReachMegaPrizeAndDidntGetReward
    {
        get => Stored.Count(MissedPrizesKey);
        set => Stored.Set(MissedPrizesKey, value);
    }

    public static bool IsVipRewardClaimed(int step) => Stored.Bool(VipRewardPrefix + step);
    public static void SetVipRewardClaimed(int step, bool isClaim) => Stored.Set(VipRewardPrefix + step, isClaim);

    public static bool IsFreeRewardClaimed(int step) => Stored.Bool(FreeRewardPrefix + step);
    public static void SetFreeRewardClaimed(int step, bool isClaim) => Stored.Set(FreeRewardPrefix + step, isClaim);

    public static bool ShownMedalIntro => Prefs.Has(MedalIntroKey);
    public static void SetShownMedalIntro() => Stored.Set(MedalIntroKey, true);

    public static bool GetShownCoreUiTutorial() => Prefs.Has(CoreTutorialKey);
    public static void SetShownCoreUiTutorial() => Stored.Set(CoreTutorialKey, true);

    public static bool GetShownMainTutorial() => Prefs.Has(MainTutorialKey);
    public static void SetShownMainTutorial() => Stored.Set(MainTutorialKey, true);

    public static bool FiveExtraMoveTutorialShown
    {
        get => Stored.Bool(FiveMovesTutorialKey);
        set => Stored.Set(FiveMovesTutorialKey, value);
    }

    /// <summary>
    /// Whether the player owns a portrait from a season pass. Each portrait has its own key and is kept after the season.
    /// </summary>
    public static bool GetProfilePicSnowSeason(string key) => Prefs.Has(key);
    public static void SetProfilePicSnowSeason(string key) => Stored.Set(key, true);

    /// <summary>
    /// The local time when the season pass last gave the player a booster with five extra moves. If it never has, the current time is
    /// stored and returned: the first one comes some days later.
    /// </summary>
    public static DateTime LastTimeGetReward
    {
        get
        {
            var time = BoosterTime.Value;
            if (time.Ticks > 0) return time;
            var now = LocalTime.Now;
            BoosterTime.Set(now);
            return now;
        }
        set => BoosterTime.Set(value);
    }

    static StoredTime BoosterTime => new(BoosterTimeKey);

    /// <summary>The keys of the values that are deleted when a season ends, including the claimed rewards.</summary>
    public static IEnumerable<string> KeysOfSeason() =>
    [
        StartKey, FinishKey, MedalIntroKey, ActiveKey, StartingTaskKey, VipKey, StepKey, PointKey, CollectedKey, MainTutorialKey,
        MedalsToShowKey, MissedPrizesKey, CoreTutorialKey, FiveMovesTutorialKey, KeepsakesKey,
        .. Prefs.Names.Where(IsRewardKey),
    ];

    static bool IsRewardKey(string key) =>
        key.StartsWith(VipRewardPrefix, StringComparison.Ordinal) || key.StartsWith(FreeRewardPrefix, StringComparison.Ordinal);
}
