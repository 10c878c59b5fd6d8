namespace Wemble.AdsAnalytics;

/// <summary>
/// How often a placement offers a rewarded video to the players of one segment. SAVE: don't change the names, because the server uses them.
/// </summary>
public abstract class BaseAdvConfig
{
    const double MaxWaitSeconds = 366 * 24 * 3600;

    /// <summary>The id of the player segment.</summary>
    public int id;
    public VideoAdType type;
    public int MinimumLevel, ShowPerDay, WaitHours, WaitMinutes, WaitSecond;

    /// <summary>How long the player must wait between two videos.</summary>
    public TimeSpan GetWaitTime()
    {
        double seconds = WaitHours * 3600.0 + WaitMinutes * 60.0 + WaitSecond;
        return TimeSpan.FromSeconds(Math.Clamp(seconds, 0, MaxWaitSeconds));
    }
}

/// <summary>The configuration for the lucky claw, which has its own controller in its own room.</summary>
public sealed class LuckyClawAdvConfig : BaseAdvConfig;
