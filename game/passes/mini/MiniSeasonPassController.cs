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

    internal PassTickets Tickets { get; } = new("miniseason_pass_tickets", "miniseason_pass_tracks_ahead");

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
        return Ledger.OweWithoutPlaying(source, rewards);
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

    public PurchaseModel Order()
    {
        var definition = pass.Definition;
        return new(definition.PurchaseModel.sku, definition.PurchaseModel.priceInToman)
        {
            Origin = PurchaseOriginType.SeasonPass, Seller = Seller, Data = StoredJson.Write(new Ordered(definition.Key ?? "", definition.ID)),
        };
    }

    internal void Settle(Sale sale)
    {
        if (!Opens(StoredJson.Read<Ordered>(sale.Model.Data)!))
        {
            Tickets.Ahead++;
            pass.TakeTicket();
        }
        GameAnalytics.SendPurchaseItem(sale.Model.PriceInToman, sale.Model.ProductId, "SeasonPass", sale.IsFirst);
        AdjustPref.FirstPurchaseCoinSended = true;
    }

    /// <summary>One that has ended brings the premium cards that were reached in it.</summary>
    /// <returns>False: it is open already, nothing is left of it, or no gift would come of it any more.</returns>
    bool Opens(Ordered order)
    {
        if (pass.PersistentDataModel.History.GetValueOrDefault(order.Key) is { definition: { } definition, progressData: var progress } ended && ended.iD == order.Id)
        {
            if (progress.isPremiumPurchased || !progress.HasPremiumGifts(definition)) return false;
            progress.isPremiumPurchased = true;
            pass.Keep(progress.ClaimLeftovers(definition));
            pass.Save();
            return true;
        }
        bool isRunning = pass.Definition.Key == order.Key && pass.Definition.ID == order.Id;
        if (!isRunning || Progress.isPremiumPurchased || (pass.IsOver && !Progress.HasPremiumGifts(pass.Definition))) return false;
        IncreaseHeartAndSetAsPurchased();
        return true;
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

    internal void NoteTicket(DateTimeOffset pass)
    {
        if (Progress.isPremiumPurchased) Tickets.Note(pass, Progress.persistentCardData.Where(card => card.cardType == MiniSeasonPassCardType.Premium).Select(card => card.cardIndex));
    }

    /// <summary>The pass has ended, and its gifts are given.</summary>
    internal void UseTicket(DateTimeOffset pass)
    {
        NoteTicket(pass);
        Tickets.Use(pass);
    }

    /// <summary>One that was paid for opens the premium track of the pass that runs.</summary>
    internal void TakeTicket(DateTimeOffset pass)
    {
        if (Tickets.Take(pass, Progress.isPremiumPurchased) is { } gifts)
        {
            IncreaseHeartAndSetAsPurchased();
            foreach (int step in gifts.Where(step => !Progress.IsCardClaimed(step, MiniSeasonPassCardType.Premium))) Progress.ClaimCard(step, new() { cardType = MiniSeasonPassCardType.Premium });
        }
        // The server may know of another one for these days.
        if (!Stored.IsInFuture(pass)) Tickets.Use(pass);
    }

    public void ResetProgress()
    {
        pass.PersistentDataModel.active.ProgressData = new() { wasActive = pass.IsCurrentlyActivated };
        pass.Save();
        Hearts.IsActive = false;
        MainContainer.MaxHeartLogic.EvaluateAndSetMaxHeart();
    }
}
