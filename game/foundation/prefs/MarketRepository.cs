namespace Wemble.Foundation;

/// <summary>The news that the server last sent, for the news tab of the settings dialog. SAVE: don't change the key names.</summary>
public static class MarketRepository
{
    const string VersionKey = "setting_popup_news_version", DataKey = "setting_popup_news_data";

    public static int GetMetaNewsVersion() => Stored.Int(VersionKey);

    /// <summary>
    /// Stores the version of the news. If it is newer than the stored one, deletes the old news and puts a badge on the news tab. Otherwise
    /// removes the badge, so that news are announced during one run of the game only.
    /// </summary>
    public static void SetMetaNewsVersion(int version)
    {
        bool isNewer = GetMetaNewsVersion() < version;
        if (isNewer) DeleteMetaNewsData();
        AppSettingPref.SetNewsTabNewNotifications(isNewer);
        Stored.Set(VersionKey, version);
    }

    /// <summary>The news as JSON, or null if there are none.</summary>
    public static string? GetMetaNewsData() => Stored.Text(DataKey);

    public static void SaveMetaNewsData(string json) => Stored.Set(DataKey, json);
    public static void DeleteMetaNewsData() => Stored.Delete(DataKey);
}
