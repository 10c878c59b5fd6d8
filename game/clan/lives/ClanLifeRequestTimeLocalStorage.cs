namespace Wemble.Clan;

/// <summary>When the player may ask for lives again, whatever the team. The server decides; this is for the button that asks.</summary>
public static class ClanLifeRequestTimeLocalStorage
{
    // SAVE: despite its name the key holds the end, in UTC.
    static StoredTime End => new("Clan_Start_Time_Of_Life_Request_Timer", IsUtc: true);

    static TimeSpan Longest => TimeSpan.FromHours(Math.Max(ClanConfig.Hearts.WaitTimeForFirstHeartRequest, ClanConfig.Hearts.WaiteTimeForNextHeartRequest));

    /// <summary>Never further ahead than a whole wait. What a wrong clock made of it is forgotten then: it must not come back over the server's word.</summary>
    public static DateTimeOffset EndTime
    {
        get
        {
            var latest = (Run.Current.Clock.Utc + Longest).UtcDateTime;
            if (End.Uncorrected > latest) End.Set(latest);
            return new(End.Uncorrected, TimeSpan.Zero);
        }
        set => End.Set(value.UtcDateTime);
    }

    public static void StartWait(float hours) => EndTime = Run.Current.Clock.Utc.AddHours(hours);
}
