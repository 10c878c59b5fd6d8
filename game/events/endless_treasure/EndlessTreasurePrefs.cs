using Wemble.Shop;

namespace Wemble.Events;

/// <summary>The stored state of the endless treasure. Times are Unix seconds, stored as text. SAVE: don't change the key names.</summary>
public static class EndlessTreasurePrefs
{
    const string VersionKey = "Endless_Treasure_Version_Key", IndexKey = "Endless_Treasure_Current_Treasure_Index_Key",
        SeenKey = "Endless_Treasure_Last_Time_Seen_Popup", BeforeFirstVisitKey = "Endless_Treasure_First_Time_Seen",
        StartKey = "Endless_Treasure_Start_Period_Time", EndKey = "Endless_Treasure_End_Period_Time",
        HadPaidKey = "Endless_Treasure_Converted_For_Period", ClockSetBackKey = "Endless_Treasure_Carried_Over";

    public static int Version { get => Stored.Count(VersionKey); set => Stored.SetCount(VersionKey, value); }

    /// <summary>How many cards the player has taken in this period. This is also the index of the next card.</summary>
    public static int TreasureIndex { get => Stored.Count(IndexKey); set => Stored.SetCount(IndexKey, value); }

    /// <summary>True until the player's first visit to the map.</summary>
    public static bool HasNeverVisitedMap { get => Stored.Bool(BeforeFirstVisitKey, true); set => Stored.Set(BeforeFirstVisitKey, value); }

    /// <summary>Whether the player had already paid for something when the period began. The cards may depend on it.</summary>
    public static bool HadPaidBeforePeriod
    {
        get => Stored.Bool(HadPaidKey, SODatabase.IsPlayerConverted());
        set => Stored.Set(HadPaidKey, value);
    }

    /// <summary>
    /// Whether this period replaced another one because the clock was set back. Cards that were taken in one of the two periods then stay
    /// taken in the other.
    /// </summary>
    public static bool WasClockSetBack { get => Stored.Bool(ClockSetBackKey); set => Stored.Set(ClockSetBackKey, value); }

    /// <summary>When the player last opened the treasure's dialog in this period. 0 if not yet.</summary>
    public static long LastTimeSeen { get => Stored.PastUnixSeconds(SeenKey); set => Stored.SetLong(SeenKey, value); }
    public static long PeriodStart { get => Stored.Long(StartKey); set => Stored.SetLong(StartKey, value); }
    public static long PeriodEnd { get => Stored.Long(EndKey); set => Stored.SetLong(EndKey, value); }

    /// <summary>The current period. The listed values belong to it, and begin anew with the next one.</summary>
    public static StoredPeriod Period =>
        new("Endless_Treasure", Run.Current.Get<Prefs>(), () => [IndexKey, SeenKey, StartKey, EndKey, HadPaidKey, ClockSetBackKey]);
}
