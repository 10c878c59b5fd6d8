namespace Wemble.AdsAnalytics;

/// <summary>How often one placement offers a film to one segment of the players. SAVE: the names are the server's too.</summary>
public abstract class BaseAdvConfig
{
    const double LongestWaitSeconds = 366 * 24 * 3600;

    /// <summary>The segment.</summary>
    public int id;
    public VideoAdType type;
    public int MinimumLevel, ShowPerDay, WaitHours, WaitMinutes, WaitSecond;

    public TimeSpan GetWaitTime() => TimeSpan.FromSeconds(Math.Clamp(WaitHours * 3600.0 + WaitMinutes * 60.0 + WaitSecond, 0, LongestWaitSeconds));
}

/// <summary>The claw's controller is the claw's own.</summary>
public sealed class LuckyClawAdvConfig : BaseAdvConfig;
