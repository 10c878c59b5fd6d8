using Wemble.AdsAnalytics;
using Wemble.Inventory;
using Wemble.LiveOps;
using Wemble.Shop;

namespace Wemble.Passes;

/// <summary>What the short pass gives. Each mark is stored in one flush with what the ledger then owes.</summary>
public sealed class MiniSeasonPassController(MiniSeasonPassContainer pass)
{
    // SAVE: the kind of its orders, and the names of what they keep.
    internal const string Seller = "mini-pass";

    sealed record Ordered(string Key, int Id);

    static readonly RewardSource source = new("Misc", "SeasonPass");

    readonly PassTickets tickets = new("miniseason_pass_tickets");

    static OwedRewards Ledger => Run.Current.Get<OwedRewards>();
    static MaxHeartModel Hearts => MainContainer.MaxHeartLogic.FindOrMake(FeaturesType.MiniSeasonPass);
    MiniSeasonPassProgressData Progress => pass.Progress;

    public bool FillsBar() => pass.Definition.Track().FillsBar(Progress.Place);

    /// <summary>How many gifts could be taken now.</summary>
    public int CountWaiting()
    {
        int count = Progress.isPremiumPurchased && Progress.timesReachMegaPrizeAndDidntGetReward > 0 ? 1 : 0;
        foreach (var step in pass.Definition.MiniSeasonPassStepModels)
            count += (Progress.CanClaim(step.stepIndex, step.freeCardModel) ? 1 : 0) + (Progress.CanClaim(step.stepIndex, step.premiumCardModel) ? 1 : 0);
        return count;
    }

    /// <summary>Moves the collected medals into the bar.</summary>
    /// <returns>Where the player stood before.</returns>
    public PassPlace Transfer()
    {
        var before = Progress.Place;
        Progress.Place = pass.Definition.Track().Transfer(before);
        pass.Save();
        return before;
    }

    /// <returns>Null: it can't be taken.</returns>
    public Debt? ClaimCard(int step, MiniSeasonPassCardModel card)
    {
        if (!Progress.CanClaim(step, card)) return null;
        if (card.IsMoreHearts) RaiseHearts();
        Progress.ClaimCard(step, card);
        return Owe(card.Rewards());
    }

    public Debt? ClaimBigPrize() => Progress.ClaimBigPrize(pass.Definition) is { Count: > 0 } rewards ? Owe(rewards) : null;

    /// <summary>The gifts of passes that have ended. They come by themselves.</summary>
    public Debt ClaimLeftovers()
    {
        var rewards = MiniSeasonPassPref.NotClaimedRewards;
        MiniSeasonPassPref.NotClaimedRewards = [];
        return Ledger.OweUnplayed(source, rewards);
    }

    Debt Owe(List<RewardItem> rewards)
    {
        pass.Save();
        return Ledger.Owe(source, rewards);
    }

    internal MaxHeartModel MakeHearts() => new(FeaturesType.MiniSeasonPass, pass.IsCurrentlyActivated && Progress.isExtraHeartActivated, pass.Definition.GetAddedHeart());

    /// <summary>Nothing switches it off again before the game ends.</summary>
    void RaiseHearts()
    {
        Hearts.IsActive = true;
        Progress.isExtraHeartActivated = true;
    }

    /// <summary>It keeps the premium gifts that are reached now, in case nothing else is left of this pass when it is settled.</summary>
    public PurchaseModel Order()
    {
        var definition = pass.Definition;
        var reached = definition.MiniSeasonPassStepModels.Take(Progress.currentStep + 1).SelectMany(step => step.premiumCardModel.Rewards());
        return new(definition.PurchaseModel.sku, definition.PurchaseModel.priceInToman)
        {
            Origin = PurchaseOriginType.SeasonPass, Seller = Seller,
            Data = StoredJson.Write(new Ordered(definition.Key ?? "", definition.ID)), Circumstances = StoredJson.Write(MiniSeasonPassPref.GetPackedReward(reached)),
        };
    }

    /// <summary>A payment for a pass that has ended brings the premium cards that were reached in it.</summary>
    internal void Settle(Sale sale)
    {
        var order = StoredJson.Read<Ordered>(sale.Model.Data)!;
        if (pass.PersistentDataModel.History.GetValueOrDefault(order.Key) is { definition: { } definition, progressData.isPremiumPurchased: false } ended && ended.iD == order.Id)
        {
            ended.progressData.isPremiumPurchased = true;
            pass.Keep(ended.progressData.ClaimLeftovers(definition));
            pass.Save();
        }
        else if (pass.Definition.Key == order.Key && pass.Definition.ID == order.Id && !Progress.isPremiumPurchased) IncreaseHeartAndSetAsPurchased();
        else MiniSeasonPassPref.TracksAhead++;
        GameAnalytics.SendPurchaseItem(sale.Model.PriceInToman, sale.Model.ProductId, "SeasonPass", sale.IsFirst);
        AdjustPref.FirstPurchaseCoinSended = true;
    }

    public void IncreaseHeartAndSetAsPurchased()
    {
        if (Progress.isPremiumPurchased) return;
        if (!pass.IsOver) RaiseHearts();
        if (pass.Definition.MiniSeasonPassStepModels.Find(step => step.Cards().Any(card => card.IsMoreHearts)) is { } bonus)
            Progress.ClaimCard(bonus.stepIndex, bonus.Cards().Last(card => card.IsMoreHearts));
        Progress.isPremiumPurchased = true;
        pass.Save();
    }

    internal int UnusedTickets => tickets.Unused;

    internal void NoteTicket(DateTimeOffset pass)
    {
        if (Progress.isPremiumPurchased) tickets.Note(pass, Progress.persistentCardData.Where(card => card.cardType == MiniSeasonPassCardType.Premium).Select(card => card.cardIndex));
    }

    /// <summary>One that was paid for opens the premium track of the pass that runs.</summary>
    internal void TakeTicket(DateTimeOffset pass)
    {
        if (tickets.Open(pass) is { } gifts)
        {
            IncreaseHeartAndSetAsPurchased();
            foreach (int step in gifts.Where(step => !Progress.IsCardClaimed(step, MiniSeasonPassCardType.Premium))) Progress.ClaimCard(step, new() { cardType = MiniSeasonPassCardType.Premium });
        }
        else if (MiniSeasonPassPref.TracksAhead > 0 && !Progress.isPremiumPurchased)
        {
            MiniSeasonPassPref.TracksAhead--;
            IncreaseHeartAndSetAsPurchased();
        }
        // The server may know of another one for these days.
        if (!Stored.IsAhead(pass)) tickets.Use(pass);
    }

    public void ResetProgress()
    {
        pass.PersistentDataModel.active.ProgressData = new() { wasActive = pass.IsCurrentlyActivated };
        pass.Save();
        Hearts.IsActive = false;
        MainContainer.MaxHeartLogic.EvaluateAndSetMaxHeart();
    }
}
