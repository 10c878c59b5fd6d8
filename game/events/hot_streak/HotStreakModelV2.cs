using Wemble.Host;
using Wemble.Ui;

namespace Wemble.Events;

/// <summary>When a streak of wins begins anew: content/data/HotStreak/.</summary>
public sealed class HotStreakModelV2
{
    /// <summary>None: never.</summary>
    public required DayOfWeek[] ResetHotStreakOnTheseDays { get; set; }

    public static HotStreakModelV2 Current => LocalizationUtil.LoadConfigsBasedOnGameID<HotStreakModelV2>("HotStreak/")[0];

    public bool HasResetTime() => ResetHotStreakOnTheseDays.Length > 0;

    /// <summary>Until the next of those days begins; today's has begun already.</summary>
    public TimeSpan GetRemainingTimeTillHotStreakReset()
    {
        var now = Run.Current.Clock.Now;
        return HasResetTime() ? TimeSpan.FromDays(ResetHotStreakOnTheseDays.Min(day => (day - now.DayOfWeek + 6) % 7 + 1)) - now.TimeOfDay : TimeSpan.Zero;
    }
}
