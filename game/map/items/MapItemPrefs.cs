namespace Wemble.Map;

/// <summary>Stores the state of each older item. States are numbered from 0. SAVE: the key names must not change.</summary>
public static class MapItemPrefs
{
    /// <summary>Stores the state that was saved last, no matter for which item.</summary>
    const string LastSavedItemStateKey = "Analytics_Last_Item_Saved";

    static Prefs Prefs => Run.Current.Get<Prefs>();

    static string Key(string item) => $"MapItem_{item}_index";

    public static bool Has(string item) => Prefs.Has(Key(item));
    public static int StateOf(string item) => Prefs.Int(Key(item));
    public static void Clear(string item) => Prefs.Delete(Key(item));
    public static void ForgetLastSavedState() => Prefs.Set(LastSavedItemStateKey, 0);

    public static void Save(string item, int state)
    {
        Prefs.Set(Key(item), state);
        Prefs.Set(LastSavedItemStateKey, state);
        Prefs.Save();
    }
}
