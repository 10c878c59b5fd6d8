namespace Wemble.Map;

/// <summary>
/// Stores which states of the event items the player has claimed. Event items are older items whose states are won, not bought. State 0,
/// the item without decoration, needs no claim. SAVE: the key names must not change.
/// </summary>
public static class EventMapItemPrefs
{
    const string TutorialKey = "Event_Map_Item_Tutorial", ActivationKey = "Event_Map_Item_Activation";

    sealed class Listeners
    {
        public Action<int>? Claimed, UnClaimed;
    }

    static Prefs Prefs => Run.Current.Get<Prefs>();
    static Listeners Events => Run.Current.Get<Listeners>();

    /// <summary>
    /// These two events are raised before a state is stored as claimed, or as no longer claimed. Their argument is the state.
    /// </summary>
    public static event Action<int> OnStateClaimed { add => Events.Claimed += value; remove => Events.Claimed -= value; }
    public static event Action<int> OnStateUnClaimed { add => Events.UnClaimed += value; remove => Events.UnClaimed -= value; }

    /// <summary>Whether the player has seen the tutorial about the button for decorating.</summary>
    public static bool IsTutorialShown { get => Prefs.Has(TutorialKey); set => StoreFlag(TutorialKey, value); }

    /// <summary>Whether the player has something to decorate with. Only then does the map show the button for decorating.</summary>
    public static bool IsActivated { get => Prefs.Has(ActivationKey); set => StoreFlag(ActivationKey, value); }

    static string Key(string item, int state) => $"MapItem_{item}_IsClaimed_{state}";

    public static bool IsStateClaimed(string item, int state) => state == 0 || PlayerPrefHelper.GetBool(Key(item, state));

    public static void ClaimState(string item, int state)
    {
        Events.Claimed?.Invoke(state);
        SetClaimState(item, state, true);
    }

    public static void SetClaimState(string item, int state, bool claimState)
    {
        if (!claimState) Events.UnClaimed?.Invoke(state);
        PlayerPrefHelper.SetBool(Key(item, state), claimState);
        Prefs.Save();
    }

    static void StoreFlag(string key, bool isSet)
    {
        if (isSet) Prefs.Set(key, 1);
        else Prefs.Delete(key);
    }
}
