using Wemble.AdsAnalytics;
using Wemble.Inventory;

namespace Wemble.Events;

/// <summary>What the fair tells the services. SAVE: the keys that guard its start and its end.</summary>
sealed class DecorationEventAnalytics(DecorationEventAnalyticsConfig config, DecorationEventPrefs prefs)
{
    public static RewardSource Gift => new(AnalyticsSourceSink.ItemTypeMisc, "DecorationEvent");

    static int Balance => CurrencyCollectionPref.CurrencyCollectedPoint;

    public void CheckForSentAndLogStarted()
    {
        if (!IsFirstTime("decoration_event_started_sent_key_")) return;
        Design("Decoration_Start", Balance);
        Tracker.Adjust.SendEvent(config.startToken);
    }

    public void CheckForSentAndLogFinished()
    {
        if (!IsFirstTime("decoration_event_finished_sent_key_")) return;
        Design("Decoration_End", Balance);
        Design("Decoration_Total_Placed_MapItems", prefs.CollectedMapItemCount);
        Design("Decoration_Levels_Played", prefs.LevelsPlayed);
        Tracker.Adjust.SendEvent(config.finishToken);
    }

    public void ItemPlaced(int index) => Design($"Decoration_Item {index}", Balance);

    bool IsFirstTime(string guard)
    {
        if (Stored.Bool(guard + config.decorationEventId)) return false;
        Stored.Set(guard + config.decorationEventId, true);
        return true;
    }

    static void Design(string what, int value) => GameAnalytics.Design(what, value);
}
