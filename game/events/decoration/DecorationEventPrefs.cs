namespace Wemble.Events;

/// <summary>What the player has done at the fair of one id. SAVE: the key names, spelling and all.</summary>
public sealed class DecorationEventPrefs(string id)
{
    const string ActiveKey = "decoration_event_active", StartShownKey = "decoration_event_starting_task_show",
        CoreLessonKey = "decoration_event_core_tutorial_has_shown", MainLessonKey = "decoration_event_main_tutorial_has_shown",
        StartKey = "decoration_event_start_time", FinishKey = "decoration_event_finished_time", CountKey = "decoration_event_placed_map_items",
        LevelsKey = "deocrationo_event_levels_played", ConditionKey = "decoration_event_special_offer_active_condition_number",
        ClaimedKey = "decoration_event_event_claimed", OfferClaimedKey = "decoration_event_special_offer_claimed", PlacedKey = "decoration_item_place_";

    // The map's icons ask all the time: each key is put together once.
    readonly Dictionary<(string Key, int? Index), string> keys = [];

    public bool IsActive { get => Stored.Bool(Own(ActiveKey)); set => Stored.Set(Own(ActiveKey), value); }
    public bool IsStartingTaskShown { get => Stored.Bool(Own(StartShownKey)); set => Stored.Set(Own(StartShownKey), value); }
    public bool HasShownCoreTutorial { get => Stored.Bool(Own(CoreLessonKey)); set => Stored.Set(Own(CoreLessonKey), value); }
    public bool HasShownMainTutorial { get => Stored.Bool(Own(MainLessonKey)); set => Stored.Set(Own(MainLessonKey), value); }

    public TimeSpan LongestPeriod { get; init; } = TimeSpan.FromDays(365);

    /// <summary>Null until a period has opened.</summary>
    public DateTimeOffset? StartTime { get => Stored.PastTime(Own(StartKey)); set => Stored.Set(Own(StartKey), value); }
    public DateTimeOffset? FinishTime { get => Stored.EndTime(Own(FinishKey), LongestPeriod); set => Stored.Set(Own(FinishKey), value); }

    public int CollectedMapItemCount { get => Stored.Count(Own(CountKey)); set => Stored.SetCount(Own(CountKey), value); }

    /// <summary>Kept and reported; nothing counts it.</summary>
    public int LevelsPlayed { get => Stored.Count(Own(LevelsKey)); set => Stored.SetCount(Own(LevelsKey), value); }
    public int SpecialOfferActiveConditionNumber { get => Stored.Count(Own(ConditionKey)); set => Stored.SetCount(Own(ConditionKey), value); }

    // These marks are never taken back.
    public bool IsEventClaimed => Stored.Bool(Own(ClaimedKey));
    public bool IsEventSpecialOfferClaimed => Stored.Bool(Own(OfferClaimedKey));
    public bool HasItemPlacedIndex(int index) => Stored.Bool(Own(PlacedKey, index));

    public void MarkEventClaimed() => Stored.Set(Own(ClaimedKey), true);
    public void MarkSpecialOfferClaimed() => Stored.Set(Own(OfferClaimedKey), true);
    public void SetItemPlacedIndex(int index) => Stored.Set(Own(PlacedKey, index), true);

    public bool HasShownPopupPerCondition(int number) => Stored.Bool(GreetedKey(number));
    public void SetShownPopupPerCondition(int number, bool isShown) => Stored.Set(GreetedKey(number), isShown);

    string GreetedKey(int number) => $"DecorationEventSpecialOffer_Popup_HasShown_For_{Own($"{number}")}_Condition";
    string Own(string key, int? index = null) => keys.TryGetValue((key, index), out string? own) ? own : keys[(key, index)] = $"{id}_{key}{index}";
}
