using System.Globalization;

namespace Wemble.AdsAnalytics;

/// <summary>Since when the game is installed. SAVE: the key name.</summary>
public static class FlurryPrefs
{
    const string InstallDateKey = "Flurry_Analytics_Install_Date";

    /// <summary>In seconds since 1970; 0 before the first start.</summary>
    public static long InstallDate
    {
        get => long.TryParse(Run.Current.Get<Prefs>().Text(InstallDateKey), NumberStyles.Integer, CultureInfo.InvariantCulture, out long seconds) ? seconds : 0;
        set => Stored.Set(InstallDateKey, value.ToString(CultureInfo.InvariantCulture));
    }

    /// <summary>Counted in local time.</summary>
    public static long GetCurrentEpoch()
    {
        var now = Run.Current.Clock.Now;
        return now.ToUnixTimeSeconds() + (long)now.Offset.TotalSeconds;
    }
}
