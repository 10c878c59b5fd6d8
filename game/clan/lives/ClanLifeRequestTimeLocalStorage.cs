namespace Wemble.Clan;

/// <summary>When the player may ask for lives again, whatever the team.</summary>
public static class ClanLifeRequestTimeLocalStorage
{
    // SAVE: despite its name the key holds the end, in UTC.
    static StoredTime End => new("Clan_Start_Time_Of_Life_Request_Timer",
        TimeSpan.FromHours(Math.Max(ClanConfig.Hearts.WaitTimeForFirstHeartRequest, ClanConfig.Hearts.WaiteTimeForNextHeartRequest)), IsUtc: true);

    public static DateTimeOffset EndTime { get => new(End.Value, TimeSpan.Zero); set => End.Set(value.UtcDateTime); }

    public static void StartWait(float hours) => EndTime = Run.Current.Clock.Utc.AddHours(hours);
}
