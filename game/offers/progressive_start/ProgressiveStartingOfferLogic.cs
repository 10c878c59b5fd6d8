using Wemble.Meta;
using Wemble.Passes;

namespace Wemble.Offers;

/// <summary>
/// The starting offer: three packs, one after the other, for some days. It comes only once, from a certain level on. The packs themselves,
/// and the parcel van that the player gets after the last one, belong to an older offer, <see cref="ProgressiveOfferModel"/>. This class
/// only sets its start and end.
/// </summary>
public sealed class ProgressiveStartingOfferLogic(Run run)
{
    const string EventName = "ProgressiveStarterOffer";

    // SAVE: don't change the key names.
    static StoredTime Start => new("progressive_starting_offer_start_Time");
    static StoredTime End => new("progressive_starting_offer_end_Time", ProgressiveStartingOfferModel.Get().activeDuration.GetTimeSpan());

    static TimeSpan TimeLeft => -End.Age;

    /// <summary>
    /// Whether the offer's icon may be on the map until the map opens again. The icon itself checks whether the time is over or the player
    /// has got the van.
    /// </summary>
    public bool IsShown { get; internal set; }

    /// <summary>Called whenever the map opens. Starts the offer when it is time, and opens its packs until it ends.</summary>
    public void CheckForActivision()
    {
        var config = ProgressiveStartingOfferModel.Get();
        bool hasFinishedOffer = ProgressiveOfferPrefData.CurrentStage >= ProgressiveOfferPrefData.Finished;
        if (hasFinishedOffer || !ReachedActivisionPoint(config)) return;
        if (!Start.IsSet)
        {
            Start.SetNow();
            End.Set(LocalTime.Now + config.activeDuration.GetTimeSpan());
        }
        if (LocalTime.Now < End.Value) OpenPacks();
    }

    bool ReachedActivisionPoint(ProgressiveStartingOfferModel config) =>
        config.isActive
        && config.startingLevel < MainContainer.MetaInventory.LastLevel
        && run.Get<TaskStates>().HasFinished(config.activisionDay, config.activisionTask);

    void OpenPacks()
    {
        var packs = ProgressiveOfferModel.Current;
        var now = run.Clock.Now;

        // The same packs may already be open for another event. That event has its own dates and its own icon.
        bool areOpenForOtherEvent = packs.eventName != EventName && now < packs.endDate;
        if (areOpenForOtherEvent) return;

        packs.SetEventConfigs(EventName, now, now + TimeLeft);
        packs.SetEventPowerUpsConfigs();  // chooses the packs for this player
        IsShown = true;
    }

    public static void ClearData()
    {
        Start.Reset();
        End.Reset();
    }
}
