using Wemble.AdsAnalytics;
using Wemble.Inventory;
using Wemble.LiveOps;
using Wemble.Online;

namespace Wemble.Events;

/// <summary>
/// The sponsor's letter. The game asks the server for it once in a run. The player can claim each letter once.
/// </summary>
public sealed class DynamicLetterContainer
{
    // SAVE: don't change this key. It stores the id of the letter that the player has claimed last.
    const string ClaimedKey = "dynamic_letter_event_id";

    public DynamicLetterContainer() => Run.Current.Watch(Event.Collect(), "the letter");

    public static DynamicLetterContainer Current => Run.Current.Get<DynamicLetterContainer>();

    public LiveOpsDataModel<DynamicLetterModel> Event { get; } = new("DynamicLetter");
    public DynamicLetterModel Letter => Event.Data;

    public bool HasUnclaimedLetter
    {
        get
        {
            if (Event.LiveOpsStatus != LiveOpsStatus.Active) return false;
            return MainContainer.MetaInventory.LastLevel >= Letter.MinimumRequiredLevel && !IsClaimed;
        }
    }

    bool IsClaimed => Stored.Int(ClaimedKey) == Letter.EventId;

    /// <summary>Claims the letter, and opens the sponsor's web page if the letter has a link.</summary>
    /// <returns>The coins that the player gets. Null if there are none in the letter, or if the letter was claimed before.</returns>
    public Debt? Claim()
    {
        if (IsClaimed) return null;
        Stored.Set(ClaimedKey, Letter.EventId);
        Debt? coins = null;
        if (Letter.RewardType == RewardType.Coin)
            coins = MainContainer.OwedRewards.Owe(source: null, new RewardItem(RewardType.Coin, Letter.CoinAmount));

        if (Letter.WebPageLink.Length > 0)
        {
            Tracker.Adjust.SendEvent(Letter.AdjustToken);
            SponsorReports.LetterClicked(Event);
            ServerWords.OpenWebPage(Letter.WebPageLink);
        }
        return coins;
    }
}
