namespace Wemble.Foundation;

/// <summary>
/// Where the player is now, for reports of code that knows no screen. It outlives a restart. SAVE: the key names.
/// </summary>
public static class AnalyticsSourceSinkPref
{
    const string ItemTypeKey = "analytics_item_type_v1", PreviousItemTypeKey = "analytics_item_type_prev_v1",
        Part1Key = "analytics_item_part_1", Part2Key = "analytics_item_part_2";

    public static string ItemType
    {
        get => Read(ItemTypeKey, AnalyticsSourceSink.ItemTypeMisc);
        set
        {
            ItemTypePrevious = ItemType;
            Stored.Set(ItemTypeKey, value);
        }
    }

    public static string ItemTypePrevious
    {
        get => Read(PreviousItemTypeKey, AnalyticsSourceSink.ItemTypeMisc);
        set => Stored.Set(PreviousItemTypeKey, value);
    }

    public static string ItemPart1 { get => Read(Part1Key, AnalyticsSourceSink.ItemPartDefault); set => Stored.Set(Part1Key, value); }

    public static string ItemPart2 { get => Read(Part2Key, AnalyticsSourceSink.ItemPartDefault); set => Stored.Set(Part2Key, value); }

    /// <summary>Back to the screen before: the two change places.</summary>
    public static void LoadPreviousItemType() => ItemType = ItemTypePrevious;

    public static void DeleteItemType() => Run.Current.Get<Prefs>().Delete(ItemTypeKey);
    public static void DeleteItemPart1() => Run.Current.Get<Prefs>().Delete(Part1Key);
    public static void DeleteItemPart2() => Run.Current.Get<Prefs>().Delete(Part2Key);

    static string Read(string key, string otherwise) => Run.Current.Get<Prefs>().Text(key, otherwise);
}
