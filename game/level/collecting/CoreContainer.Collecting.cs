namespace Wemble.Level;

public static partial class CoreContainer
{
    /// <summary>Counts the event currency that the player has collected in this attempt.</summary>
    public static ItemCurrencyCollector? ItemCurrencyCollector => Shared<Core>.Get<LevelCollectors>()?.Currency;
}
