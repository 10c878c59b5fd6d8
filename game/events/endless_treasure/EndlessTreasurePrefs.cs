using Wemble.Shop;

namespace Wemble.Events;

/// <summary>Times are Unix seconds, kept as text. SAVE: the key names.</summary>
public static class EndlessTreasurePrefs
{
    const string VersionKey = "Endless_Treasure_Version_Key", IndexKey = "Endless_Treasure_Current_Treasure_Index_Key",
        SeenKey = "Endless_Treasure_Last_Time_Seen_Popup", FirstKey = "Endless_Treasure_First_Time_Seen",
        StartKey = "Endless_Treasure_Start_Period_Time", EndKey = "Endless_Treasure_End_Period_Time", ConvertedKey = "Endless_Treasure_Converted_For_Period",
        CarriedKey = "Endless_Treasure_Carried_Over";

    public static int Version { get => Stored.Count(VersionKey); set => Stored.SetCount(VersionKey, value); }

    /// <summary>So many cards of the chain are taken.</summary>
    public static int TreasureIndex { get => Stored.Count(IndexKey); set => Stored.SetCount(IndexKey, value); }
    public static bool FirstTimeSeen { get => Stored.Bool(FirstKey, true); set => Stored.Set(FirstKey, value); }
    public static bool ConvertedForPeriod { get => Stored.Bool(ConvertedKey, SODatabase.IsPlayerConverted()); set => Stored.Set(ConvertedKey, value); }

    /// <summary>The clock was set back to this period: what is taken from its chain is taken from that of the last one too.</summary>
    public static bool IsCarriedOver { get => Stored.Bool(CarriedKey); set => Stored.Set(CarriedKey, value); }

    public static long LastTimeSeen { get => Stored.PastUnixSeconds(SeenKey); set => Stored.SetLong(SeenKey, value); }
    public static long PeriodStart { get => Stored.Long(StartKey); set => Stored.SetLong(StartKey, value); }
    public static long PeriodEnd { get => Stored.Long(EndKey); set => Stored.SetLong(EndKey, value); }

    /// <summary>The chain of one period.</summary>
    public static StoredPeriod Period => new("Endless_Treasure", Run.Current.Get<Prefs>(), () => [IndexKey, SeenKey, StartKey, EndKey, ConvertedKey, CarriedKey]);
}
