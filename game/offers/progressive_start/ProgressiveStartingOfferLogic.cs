using Wemble.Meta;
using Wemble.Passes;

namespace Wemble.Offers;

/// <summary>Opens the three packs of the parcel van for a while, once in the life of a garden.</summary>
public sealed class ProgressiveStartingOfferLogic(Run run)
{
    const string EventName = "ProgressiveStarterOffer";

    // SAVE: the key names.
    static StoredTime Start => new("progressive_starting_offer_start_Time");
    static StoredTime End => new("progressive_starting_offer_end_Time", ProgressiveStartingOfferModel.Get().activeDuration.GetTimeSpan());

    /// <summary>In this visit of the map the packs go by its dates. Their icon minds the end and the last pack itself.</summary>
    public bool IsShown { get; internal set; }

    public void CheckForActivision()
    {
        var config = ProgressiveStartingOfferModel.Get();
        if (ProgressiveOfferPrefData.CurrentStage > ProgressiveOfferPrefData.LastPack || !ReachedActivisionPoint(config)) return;
        if (!Start.IsThere)
        {
            Start.SetNow();
            End.Set(LocalTime.Now + config.activeDuration.GetTimeSpan());
        }
        if (LocalTime.Now < End.Value) HandOverDates();
    }

    bool ReachedActivisionPoint(ProgressiveStartingOfferModel config) => config.isActive && config.startingLevel < MainContainer.MetaInventory.LastLevel
        && run.Get<TaskStates>().HasFinished(config.activisionDay, config.activisionTask);

    void HandOverDates()
    {
        var packs = ProgressiveOfferModel.Current;
        var now = run.Clock.Now;
        // While the packs have a window of their own, they have an icon of their own too.
        if (packs.eventName != EventName && now < packs.endDate) return;
        // Open at once.
        packs.SetEventConfigs(EventName, now, now - End.Age);
        packs.SetEventPowerUpsConfigs();
        IsShown = true;
    }

    public static void ClearData()
    {
        Start.Reset();
        End.Reset();
    }
}
