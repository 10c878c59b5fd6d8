namespace Wemble.Meta;

/// <summary>Stores the downloaded levels, and when the game last tried to download each level. SAVE: don't change the key names.</summary>
public static class LevelOnlineLoaderPrefs
{
    const string ListKey = "Online_Level_Loader_Cached_Levels_Number";
    const string LevelKey = "Online_Level_Loader_Cached_Levels_";
    const string TimeKey = "Online_Level_Loader_Last_Time_Update_Level_";

    static Prefs Prefs => Run.Current.Get<Prefs>();

    public static List<int> GetCachedLevelsNumber() => Stored.Json<List<int>>(ListKey) ?? [];
    public static string? GetCachedLevel(int number) => Prefs.TextOrNull(LevelKey + number);

    public static void CacheLevel(int number, string json)
    {
        Prefs.Set(LevelKey + number, json);
        SetCachedLevelsNumber([.. GetCachedLevelsNumber().Union([number])]);
    }

    public static void DeleteCachedLevel(int number)
    {
        Prefs.Delete(LevelKey + number);
        DeleteLastTimeTryToCacheFromServer(number);
        SetCachedLevelsNumber([.. GetCachedLevelsNumber().Except([number])]);
    }

    static void SetCachedLevelsNumber(List<int> numbers) => Stored.SetJson(ListKey, numbers.Count == 0 ? null : numbers);

    /// <param name="number">The level's number. If null, the time belongs to the regular download of the next levels.</param>
    public static void SetLastTimeTryToCacheFromServer(int? number = null) =>
        Stored.SetLong(TimeKey + number, Run.Current.Clock.Utc.ToUnixTimeSeconds());

    public static void DeleteLastTimeTryToCacheFromServer(int? number = null) => Prefs.Delete(TimeKey + number);

    public static double MinutesSinceLastTry(int? number = null) =>
        (Run.Current.Clock.Utc.ToUnixTimeSeconds() - Stored.PastUnixSeconds(TimeKey + number)) / 60.0;

    /// <summary>Deletes a downloaded level if it has expired.</summary>
    /// <returns>True if the level was downloaded and can still be used.</returns>
    public static bool KeepIfValid(int number, int maxAgeInMinutes)
    {
        if (!GetCachedLevelsNumber().Contains(number)) return false;
        if (MinutesSinceLastTry(number) <= maxAgeInMinutes) return true;
        DeleteCachedLevel(number);
        return false;
    }
}
