using System.Text.Json;

namespace Wemble.Meta;

/// <summary>The names of the greetings that still wait, in a list that outlives the run. SAVE: the key name and the JSON array.</summary>
public static class MetaPopupWrapperPrefs
{
    const string ListKey = "Popup_Request_List";

    static Prefs Prefs => Run.Current.Get<Prefs>();

    public static List<string> GetPopupList()
    {
        string text = Prefs.Text(ListKey);
        if (string.IsNullOrWhiteSpace(text)) return [];
        try { return JsonSerializer.Deserialize<List<string>>(text) ?? []; }
        catch (JsonException) { return []; }
    }

    public static void AddPopup(string name)
    {
        var list = GetPopupList();
        if (!list.Contains(name)) SaveSortedPopupList([.. list, name]);
    }

    public static void RemovePopup(string name)
    {
        var list = GetPopupList();
        if (list.Remove(name)) SaveSortedPopupList(list);
    }

    public static void SaveSortedPopupList(List<string> list) => Stored.Set(ListKey, JsonSerializer.Serialize(list));
}
