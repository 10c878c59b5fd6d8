using Wemble.AdsAnalytics;
using Wemble.Inventory;
using Wemble.LiveOps;
using Wemble.Shop;

namespace Wemble.Passes;

/// <summary>
/// Gives the gifts of the mini pass and sells its premium track. Each payment is a ticket that opens the premium track of one pass. The
/// mark that a gift is taken and the debt with its rewards are saved together, so closing the game can't lose or double a gift.
/// </summary>
public sealed class MiniSeasonPassController(MiniSeasonPassContainer pass)
{
    // SAVE: stored orders contain this name.
    internal const string Seller = "mini-pass";

    /// <summary>Which pass an order is for. SAVE: don't rename, because stored data contains these names.</summary>
    sealed record OrderedPass(string Key, int Id);

    internal PassTickets Tickets { get; } = new("miniseason_pass_tickets", "miniseason_pass_tracks_ahead");

    static OwedRewards Debts => Run.Current.Get<OwedRewards>();

    /// <summary>Raises the maximum of hearts while it is active.</summary>
    static MaxHeartModel HeartBonus => MainContainer.MaxHeartLogic.FindOrMake(FeaturesType.MiniSeasonPass);
    MiniSeasonPassProgressData Progress => pass.Progress;
    DateTimeOffset PassStart => pass.PassStart;

    /// <summary>Whether the collected medals are enough for the next step.</summary>
    public bool CanFillBar() => pass.Definition.GetTrack().CanFillBar(Progress.PlaceOnTrack);

    /// <summary>How many gifts the player can take now.</summary>
    public int CountClaimableGifts()
    {
        int count = 0;
        if (Progress.isPremiumPurchased && Progress.timesReachMegaPrizeAndDidntGetReward > 0) count++;  // taken together, as one gift
        foreach (var step in pass.Definition.MiniSeasonPassStepModels)
        {
            if (Progress.CanClaim(step.stepIndex, step.freeCardModel)) count++;
            if (Progress.CanClaim(step.stepIndex, step.premiumCardModel)) count++;
        }
        return count;
    }

    /// <summary>Moves the collected medals into the progress bar.</summary>
    /// <returns>Where the player stood before.</returns>
    public PassPlace MoveAllMedalsToBars()
    {
        var before = Progress.PlaceOnTrack;
        Progress.PlaceOnTrack = pass.Definition.GetTrack().MoveAllMedalsToBars(before);
        pass.Save();
        return before;
    }

    /// <returns>Null if the player can't take this gift.</returns>
    public Debt? ClaimCard(int step, MiniSeasonPassCardModel card)
    {
        if (!Progress.CanClaim(step, card)) return null;
        if (card.IsMoreHearts) ActivateHeartBonus();
        Progress.ClaimCard(step, card.cardType);
        return SaveAndOwe(card.Rewards());
    }

    /// <returns>Null if no big prize waits for the player.</returns>
    public Debt? ClaimBigPrize()
    {
        var rewards = Progress.ClaimBigPrizes(pass.Definition);
        return rewards.Count > 0 ? SaveAndOwe(rewards) : null;
    }

    /// <summary>Gives the remaining gifts of passes that are over. The player gets them without playing.</summary>
    public Debt ClaimLeftovers()
    {
        var rewards = MiniSeasonPassPref.NotClaimedRewards;
        MiniSeasonPassPref.NotClaimedRewards = [];
        return Debts.OweWithoutPlaying(source: null, rewards);
    }

    Debt SaveAndOwe(List<RewardItem> rewards)
    {
        pass.Save();
        return Debts.Owe(source: null, rewards);
    }

    /// <summary>
    /// Makes the bonus of hearts when the game starts. It doesn't wait for the pass's pictures: without the bonus, the map would cut the
    /// player's hearts to the usual maximum.
    /// </summary>
    internal MaxHeartModel MakeHeartBonus()
    {
        bool isActive = Progress.HasMoreHearts && !pass.IsOver;
        return new(FeaturesType.MiniSeasonPass, isActive, pass.Definition.GetAddedHeart());
    }

    /// <summary>If the pass ends while the game runs, the player keeps the additional hearts until the next start of the game.</summary>
    internal void ActivateHeartBonus()
    {
        HeartBonus.IsActive = true;
        Progress.isExtraHeartActivated = true;
    }

    /// <summary>The order for the premium track.</summary>
    public PurchaseModel Order()
    {
        var definition = pass.Definition;
        return new(definition.PurchaseModel.sku, definition.PurchaseModel.priceInToman)
        {
            Origin = PurchaseOriginType.SeasonPass,
            Seller = Seller,
            Data = StoredJson.Write(new OrderedPass(definition.Key ?? "", definition.ID)),
        };
    }

    /// <summary>Called after the payment. If it can't open the ordered pass any more, the player gets a ticket for another pass.</summary>
    internal void Settle(Sale sale)
    {
        var order = StoredJson.Read<OrderedPass>(sale.Model.Data)!;
        bool isOpened = TryToOpenTrack(order);
        if (!isOpened)
        {
            Tickets.SpareCount++;
            pass.TryToUseTicketForRunningPass();  // if its premium track is still closed
        }
        GameAnalytics.SendPurchaseItem(sale.Model.PriceInToman, sale.Model.ProductId, "SeasonPass", sale.IsFirst);
        AdjustPref.FirstPurchaseCoinSended = true;  // stores that the player has bought something
    }

    /// <summary>
    /// Opens the premium track of the ordered pass. If the pass is over, this only happens if the player had reached premium gifts in it.
    /// </summary>
    /// <returns>False if the payment would bring nothing.</returns>
    bool TryToOpenTrack(OrderedPass order)
    {
        // Look for the ordered pass among the passes that have ended.
        var endedPass = pass.PersistentDataModel.History.GetValueOrDefault(order.Key);
        bool isOrderedWeek = endedPass?.iD == order.Id;  // the same pass has the same key each week, but another ID
        if (isOrderedWeek && endedPass?.definition is { } definition) return TryToOpenEndedTrack(endedPass.progressData, definition);

        bool isCurrentPass = pass.Definition.Key == order.Key && pass.Definition.ID == order.Id;
        if (!isCurrentPass || Progress.isPremiumPurchased) return false;

        // If the current pass's time is already up, the payment only brings the premium gifts that the player has reached.
        if (pass.IsOver && !Progress.HasReachedPremiumGifts(pass.Definition)) return false;
        IncreaseHeartAndSetAsPurchased();  // opens the premium track
        return true;
    }

    /// <summary>Gives the premium gifts that the player had reached in a pass that has ended.</summary>
    /// <returns>False if there are none, or if the player has already paid for them.</returns>
    bool TryToOpenEndedTrack(MiniSeasonPassProgressData progress, MiniSeasonPassDataModel definition)
    {
        if (progress.isPremiumPurchased || !progress.HasReachedPremiumGifts(definition)) return false;
        progress.isPremiumPurchased = true;
        pass.AddLeftovers(progress.ClaimReachedGifts(definition));
        pass.Save();
        return true;
    }

    /// <summary>Opens the premium track. Its gift of more hearts is taken at once.</summary>
    public void IncreaseHeartAndSetAsPurchased()
    {
        if (Progress.isPremiumPurchased) return;
        if (!pass.IsOver) ActivateHeartBonus();

        // The purchase itself gives the additional hearts, so the card that offers them counts as taken.
        var heartStep = pass.Definition.MiniSeasonPassStepModels.Find(step => step.FindHeartCard() != null);
        if (heartStep != null) Progress.ClaimCard(heartStep.stepIndex, heartStep.FindHeartCard()!.cardType);
        Progress.isPremiumPurchased = true;
        pass.Save();
    }

    /// <summary>If there is a paid ticket for this pass, opens the premium track.</summary>
    internal void OpenTrackIfTicketIsPaid()
    {
        bool hasTicket = TryToGetTicket(out var giftsTakenBefore);
        if (!hasTicket) return;
        IncreaseHeartAndSetAsPurchased();  // opens the premium track
        if (!HasBegunTooEarly) Tickets.MarkAsUsed(PassStart);
        MarkPremiumGiftsAsTaken(giftsTakenBefore);  // a ticket that opens two passes gives each gift only once
    }

    /// <summary>
    /// Whether this pass began later than now: the clock was or is wrong. The player can then open another pass with the same ticket.
    /// </summary>
    bool HasBegunTooEarly => Stored.IsInFuture(PassStart);

    /// <summary>Gets a paid ticket for this pass. If the premium track is open already, the player keeps their spare tickets.</summary>
    /// <param name="takenGifts">The steps whose premium gifts the player has already taken with this ticket.</param>
    bool TryToGetTicket(out IEnumerable<int> takenGifts) =>
        Tickets.TryToAssignTicket(PassStart, isTrackOpen: Progress.isPremiumPurchased, out takenGifts);

    /// <summary>Called with the gifts that the player has already got with the same ticket. They can't take them again.</summary>
    void MarkPremiumGiftsAsTaken(IEnumerable<int> steps)
    {
        foreach (int step in steps)
        {
            if (Progress.IsCardClaimed(step, MiniSeasonPassCardType.Premium)) continue;
            Progress.ClaimCard(step, MiniSeasonPassCardType.Premium);
        }
    }

    /// <summary>If the premium track is open, saves which pass the ticket has opened and which premium gifts are taken.</summary>
    internal void SavePaidTicket()
    {
        if (!Progress.isPremiumPurchased) return;
        var premiumCards = Progress.persistentCardData.Where(card => card.cardType == MiniSeasonPassCardType.Premium);
        Tickets.Remember(PassStart, premiumCards.Select(card => card.cardIndex));
    }

    /// <summary>Called when the pass is over and its gifts are given. The ticket can't open a later pass any more.</summary>
    internal void MarkTicketAsUsed()
    {
        SavePaidTicket();
        Tickets.MarkAsUsed(PassStart);
    }

    /// <summary>For the developer options.</summary>
    public void ResetProgress()
    {
        pass.PersistentDataModel.active.ProgressData = new() { wasActive = pass.IsCurrentlyActivated };
        pass.Save();
        HeartBonus.IsActive = false;
        MainContainer.MaxHeartLogic.EvaluateAndSetMaxHeart();
    }
}
