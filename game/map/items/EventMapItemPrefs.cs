namespace Wemble.Map;

/// <summary>Which states of the event items the player has been given. State 0 is always theirs. SAVE: the key names.</summary>
public static class EventMapItemPrefs
{
    const string TutorialKey = "Event_Map_Item_Tutorial", ActivationKey = "Event_Map_Item_Activation";

    sealed class Listeners
    {
        public Action<int>? Claimed, UnClaimed;
    }

    static Prefs Prefs => Run.Current.Get<Prefs>();
    static Listeners Told => Run.Current.Get<Listeners>();

    public static event Action<int> OnStateClaimed { add => Told.Claimed += value; remove => Told.Claimed -= value; }
    public static event Action<int> OnStateUnClaimed { add => Told.UnClaimed += value; remove => Told.UnClaimed -= value; }

    public static bool IsTutorialShown { get => Prefs.Has(TutorialKey); set => Mark(TutorialKey, value); }

    /// <summary>There is something to decorate with: the button may show.</summary>
    public static bool IsActivated { get => Prefs.Has(ActivationKey); set => Mark(ActivationKey, value); }

    static string Key(string item, int state) => $"MapItem_{item}_IsClaimed_{state}";

    public static bool IsStateClaimed(string item, int state) => state == 0 || PlayerPrefHelper.GetBool(Key(item, state));

    public static void ClaimState(string item, int state)
    {
        Told.Claimed?.Invoke(state);
        SetClaimState(item, state, true);
    }

    public static void SetClaimState(string item, int state, bool claimState)
    {
        if (!claimState) Told.UnClaimed?.Invoke(state);
        PlayerPrefHelper.SetBool(Key(item, state), claimState);
        Prefs.Save();
    }

    static void Mark(string key, bool isSet)
    {
        if (isSet) Prefs.Set(key, 1);
        else Prefs.Delete(key);
    }
}
