using System.Globalization;

namespace Wemble.AdsAnalytics;

/// <summary>Stores when the game was installed. SAVE: don't change the key name.</summary>
public static class FlurryPrefs
{
    const string InstallDateKey = "Flurry_Analytics_Install_Date";

    /// <summary>The time of the first start, from <see cref="GetCurrentEpoch"/>. 0 if the game was never started.</summary>
    public static long InstallDate
    {
        get
        {
            string text = Run.Current.Get<Prefs>().Text(InstallDateKey);
            return long.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out long seconds) ? seconds : 0;
        }
        set => Stored.Set(InstallDateKey, value.ToString(CultureInfo.InvariantCulture));
    }

    /// <summary>The seconds since 1970, counted in the player's local time instead of UTC.</summary>
    public static long GetCurrentEpoch()
    {
        var now = Run.Current.Clock.Now;
        return now.ToUnixTimeSeconds() + (long)now.Offset.TotalSeconds;
    }
}
