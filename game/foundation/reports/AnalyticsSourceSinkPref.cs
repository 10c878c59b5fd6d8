namespace Wemble.Foundation;

/// <summary>
/// The screen on which the player is now. Reports use it if the reporting code doesn't know the screen. It is stored, so it is still known
/// after a restart of the game. SAVE: don't change the key names.
/// </summary>
public static class AnalyticsSourceSinkPref
{
    const string ItemTypeKey = "analytics_item_type_v1", PreviousItemTypeKey = "analytics_item_type_prev_v1",
        Part1Key = "analytics_item_part_1", Part2Key = "analytics_item_part_2";

    /// <summary>The current screen. Setting it moves the old value to <see cref="ItemTypePrevious"/>.</summary>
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

    /// <summary>Returns to the previous screen. The current one becomes the previous one.</summary>
    public static void LoadPreviousItemType() => ItemType = ItemTypePrevious;

    public static void DeleteItemType() => Run.Current.Get<Prefs>().Delete(ItemTypeKey);
    public static void DeleteItemPart1() => Run.Current.Get<Prefs>().Delete(Part1Key);
    public static void DeleteItemPart2() => Run.Current.Get<Prefs>().Delete(Part2Key);

    static string Read(string key, string defaultValue) => Run.Current.Get<Prefs>().Text(key, defaultValue);
}
