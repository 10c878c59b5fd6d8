namespace Wemble.Foundation;

/// <summary>The news as the server last sent them. SAVE: the key names.</summary>
public static class MarketRepository
{
    const string VersionKey = "setting_popup_news_version", DataKey = "setting_popup_news_data";

    static Prefs Prefs => Run.Current.Get<Prefs>();

    public static int GetMetaNewsVersion() => Stored.Int(VersionKey);

    /// <summary>Newer news replace the old ones and mark the news tab, until it is read.</summary>
    public static void SetMetaNewsVersion(int version)
    {
        if (GetMetaNewsVersion() < version)
        {
            DeleteMetaNewsData();
            AppSettingPref.SetNewsTabNewNotifications(true);
        }
        Prefs.Set(VersionKey, version);
        Prefs.Save();
    }

    /// <summary>JSON; null while there are none.</summary>
    public static string? GetMetaNewsData() => Stored.Text(DataKey);

    public static void SaveMetaNewsData(string json) => Stored.Set(DataKey, json);

    public static void DeleteMetaNewsData()
    {
        Prefs.Delete(DataKey);
        Prefs.Save();
    }
}
