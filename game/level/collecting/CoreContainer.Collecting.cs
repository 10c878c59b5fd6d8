namespace Wemble.Level;

public static partial class CoreContainer
{
    /// <summary>Knows how much of the event's currency this attempt has brought.</summary>
    public static ItemCurrencyCollector? ItemCurrencyCollector => Shared<Core>.Get<LevelCollectors>()?.Currency;
}
