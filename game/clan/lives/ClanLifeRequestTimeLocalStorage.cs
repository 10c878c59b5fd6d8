namespace Wemble.Clan;

/// <summary>
/// Stores when the player may ask the team for hearts again. The server decides about that. The game stores the time to show it on the
/// button.
/// </summary>
public static class ClanLifeRequestTimeLocalStorage
{
    // SAVE: don't change the key. Despite its name, the value is the end of the waiting time, in UTC.
    static StoredTime StoredEnd => new("Clan_Start_Time_Of_Life_Request_Timer", IsUtc: true);

    static TimeSpan LongestWait =>
        TimeSpan.FromHours(Math.Max(ClanConfig.Hearts.WaitTimeForFirstHeartRequest, ClanConfig.Hearts.WaiteTimeForNextHeartRequest));

    /// <summary>
    /// The end of the waiting time. If it lies further ahead than the longest possible wait, a wrong clock is the reason. Then it is
    /// corrected and stored.
    /// </summary>
    public static DateTimeOffset EndTime
    {
        get
        {
            var latestEnd = (Run.Current.Clock.Utc + LongestWait).UtcDateTime;
            if (StoredEnd.Uncorrected > latestEnd) StoredEnd.Set(latestEnd);
            return new(StoredEnd.Uncorrected, TimeSpan.Zero);
        }
        set => StoredEnd.Set(value.UtcDateTime);
    }

    public static void StartWait(float hours) => EndTime = Run.Current.Clock.Utc.AddHours(hours);
}
