using Wemble.AdsAnalytics;

namespace Wemble.Events;

/// <summary>
/// Sends the fair's reports. The start and the end of each fair are reported once. SAVE: don't change the keys, which store whether they
/// were reported.
/// </summary>
sealed class DecorationEventAnalytics(DecorationEventAnalyticsConfig config, DecorationEventPrefs prefs)
{
    static int CurrencyBalance => CurrencyCollectionPref.CurrencyCollectedPoint;

    public void CheckForSentAndLogStarted()
    {
        if (!MarkAsSent("decoration_event_started_sent_key_")) return;
        Design("Decoration_Start", CurrencyBalance);
        Tracker.Adjust.SendEvent(config.startToken);
    }

    public void CheckForSentAndLogFinished()
    {
        if (!MarkAsSent("decoration_event_finished_sent_key_")) return;
        Design("Decoration_End", CurrencyBalance);
        Design("Decoration_Total_Placed_MapItems", prefs.CollectedMapItemCount);
        Design("Decoration_Levels_Played", prefs.LevelsPlayed);
        Tracker.Adjust.SendEvent(config.finishToken);
    }

    public void ItemPlaced(int index) => Design($"Decoration_Item {index}", CurrencyBalance);

    /// <returns>False if the report was already sent for this fair.</returns>
    bool MarkAsSent(string keyPrefix)
    {
        string key = keyPrefix + config.decorationEventId;
        if (Stored.Bool(key)) return false;
        Stored.Set(key, true);
        return true;
    }

    static void Design(string eventName, int value) => GameAnalytics.Design(eventName, value);
}
