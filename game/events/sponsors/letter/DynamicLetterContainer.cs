using Wemble.AdsAnalytics;
using Wemble.Inventory;
using Wemble.LiveOps;
using Wemble.Online;

namespace Wemble.Events;

/// <summary>The letter of this run: asked for once, claimed once for each id.</summary>
public sealed class DynamicLetterContainer
{
    // SAVE: the id of the last letter that was claimed.
    const string UsedKey = "dynamic_letter_event_id";

    public DynamicLetterContainer() => Run.Current.Watch(Event.Collect(), "the letter");

    public static DynamicLetterContainer Current => Run.Current.Get<DynamicLetterContainer>();

    public LiveOpsDataModel<DynamicLetterModel> Event { get; } = new("DynamicLetter");
    public DynamicLetterModel Letter => Event.Data;
    public bool IsWaiting => Event.LiveOpsStatus == LiveOpsStatus.Active && MainContainer.MetaInventory.LastLevel >= Letter.MinimumRequiredLevel && !IsUsed;

    bool IsUsed => Stored.Int(UsedKey) == Letter.EventId;

    /// <returns>Its coins, owed; null where it has none, or was claimed before.</returns>
    public Debt? Claim()
    {
        if (IsUsed) return null;
        Stored.Set(UsedKey, Letter.EventId);
        var coins = Letter.RewardType == RewardType.Coin ? MainContainer.OwedRewards.Owe(SponsorReports.Letter, new RewardItem(RewardType.Coin, Letter.CoinAmount)) : null;
        if (Letter.WebPageLink.Length > 0)
        {
            Tracker.Adjust.SendEvent(Letter.AdjustToken);
            SponsorReports.LetterClicked(Event);
            ServerWords.Visit(Letter.WebPageLink);
        }
        return coins;
    }
}
