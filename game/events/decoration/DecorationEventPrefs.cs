namespace Wemble.Events;

/// <summary>
/// The stored state of one fair: the player's period, the placed decorations, and what was shown. Each fair has its own values. SAVE: don't
/// change the key names, not even their spelling mistakes.
/// </summary>
/// <param name="id">The fair's id, with which all keys begin.</param>
public sealed class DecorationEventPrefs(string id)
{
    const string ActiveKey = "decoration_event_active", StartShownKey = "decoration_event_starting_task_show",
        CoreTutorialKey = "decoration_event_core_tutorial_has_shown", MainTutorialKey = "decoration_event_main_tutorial_has_shown",
        StartKey = "decoration_event_start_time", FinishKey = "decoration_event_finished_time",
        PlacedCountKey = "decoration_event_placed_map_items",
        LevelsKey = "deocrationo_event_levels_played", ConditionKey = "decoration_event_special_offer_active_condition_number",
        ClaimedKey = "decoration_event_event_claimed", OfferClaimedKey = "decoration_event_special_offer_claimed",
        PlacedKey = "decoration_item_place_";

    /// <summary>The full names of the keys. They are kept because the map's icons read these values all the time.</summary>
    readonly Dictionary<(string Key, int? Index), string> fullKeys = [];

    /// <summary>Whether the player's period was running when it was last checked.</summary>
    public bool IsActive { get => Stored.Bool(KeyFor(ActiveKey)); set => Stored.Set(KeyFor(ActiveKey), value); }

    /// <summary>Whether the player has seen the scene that opens the fair.</summary>
    public bool IsStartingTaskShown { get => Stored.Bool(KeyFor(StartShownKey)); set => Stored.Set(KeyFor(StartShownKey), value); }

    // The core tutorial is the lesson in a level, the main tutorial the one in the fair's dialog.
    public bool HasShownCoreTutorial { get => Stored.Bool(KeyFor(CoreTutorialKey)); set => Stored.Set(KeyFor(CoreTutorialKey), value); }
    public bool HasShownMainTutorial { get => Stored.Bool(KeyFor(MainTutorialKey)); set => Stored.Set(KeyFor(MainTutorialKey), value); }

    /// <summary>How long a period can last. The stored end is never further ahead than this.</summary>
    public TimeSpan LongestPeriod { get; init; } = TimeSpan.FromDays(365);

    /// <summary>When the player's period began. Null if the player hasn't had one yet.</summary>
    public DateTimeOffset? StartTime { get => Stored.PastTime(KeyFor(StartKey)); set => Stored.Set(KeyFor(StartKey), value); }
    public DateTimeOffset? FinishTime
    {
        get => Stored.EndTime(KeyFor(FinishKey), LongestPeriod);
        set => Stored.Set(KeyFor(FinishKey), value);
    }

    /// <summary>How many decorations the player has placed.</summary>
    public int CollectedMapItemCount { get => Stored.Count(KeyFor(PlacedCountKey)); set => Stored.SetCount(KeyFor(PlacedCountKey), value); }

    /// <summary>Stored and reported, but the game doesn't count it now.</summary>
    public int LevelsPlayed { get => Stored.Count(KeyFor(LevelsKey)); set => Stored.SetCount(KeyFor(LevelsKey), value); }

    /// <summary>The number of the condition that has opened the special offer.</summary>
    public int SpecialOfferActiveConditionNumber
    {
        get => Stored.Count(KeyFor(ConditionKey));
        set => Stored.SetCount(KeyFor(ConditionKey), value);
    }

    // The next three values become true once and stay true.

    /// <summary>Whether a period of this fair has ended and its end was reported.</summary>
    public bool IsEventClaimed => Stored.Bool(KeyFor(ClaimedKey));

    /// <summary>Whether the player has bought the special offer.</summary>
    public bool IsEventSpecialOfferClaimed => Stored.Bool(KeyFor(OfferClaimedKey));
    public bool HasItemPlacedIndex(int index) => Stored.Bool(KeyFor(PlacedKey, index));

    public void MarkEventClaimed() => Stored.Set(KeyFor(ClaimedKey), true);
    public void MarkSpecialOfferClaimed() => Stored.Set(KeyFor(OfferClaimedKey), true);
    public void SetItemPlacedIndex(int index) => Stored.Set(KeyFor(PlacedKey, index), true);

    /// <summary>Whether the special offer's dialog has already opened by itself for this condition.</summary>
    public bool HasShownPopupPerCondition(int number) => Stored.Bool(ShownPopupKey(number));
    public void SetShownPopupPerCondition(int number, bool isShown) => Stored.Set(ShownPopupKey(number), isShown);

    string ShownPopupKey(int number) => $"DecorationEventSpecialOffer_Popup_HasShown_For_{KeyFor($"{number}")}_Condition";

    string KeyFor(string key, int? index = null)
    {
        if (fullKeys.TryGetValue((key, index), out string? fullKey)) return fullKey;
        fullKey = $"{id}_{key}{index}";
        fullKeys[(key, index)] = fullKey;
        return fullKey;
    }
}
