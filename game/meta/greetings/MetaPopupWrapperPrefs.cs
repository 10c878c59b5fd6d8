namespace Wemble.Meta;

/// <summary>
/// Stores the names of the greetings that were requested and not shown yet. SAVE: don't change the key name or the JSON array.
/// </summary>
public static class MetaPopupWrapperPrefs
{
    const string ListKey = "Popup_Request_List";

    public static List<string> GetPopupList() => Stored.Json<List<string>>(ListKey) ?? [];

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

    /// <summary>Saves the list in the order in which it is given.</summary>
    public static void SaveSortedPopupList(List<string> list) => Stored.SetJson(ListKey, list);
}
