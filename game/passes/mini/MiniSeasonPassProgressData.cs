using System.Text.Json.Serialization;
using Wemble.Inventory;

namespace Wemble.Passes;

/// <summary>How far the player has come in one pass. SAVE: the names.</summary>
public sealed class MiniSeasonPassProgressData
{
    public int timesReachMegaPrizeAndDidntGetReward;
    public bool isPremiumPurchased, isIntroShown, isExtraHeartActivated;

    /// <summary>It has run for this player; one that they were too new for ends without a word.</summary>
    public bool wasActive;
    public int currentStep, collectedPoints, currentPoints;
    public List<MiniSeasonPassPersistentCardData> persistentCardData = [];

    [JsonIgnore]
    public PassPlace Place
    {
        get => new(currentStep, currentPoints, collectedPoints, timesReachMegaPrizeAndDidntGetReward);
        set => (currentStep, currentPoints, collectedPoints, timesReachMegaPrizeAndDidntGetReward) = value;
    }

    public bool IsCardClaimed(int step, MiniSeasonPassCardType type)
    {
        foreach (var taken in persistentCardData)
            if (taken.cardIndex == step && taken.cardType == type) return taken.isAchieved;
        return false;
    }

    /// <param name="reached">The last step that counts as reached.</param>
    public CellState StateOf(int step, MiniSeasonPassCardModel card, int reached) =>
        IsCardClaimed(step, card.cardType) ? CellState.Taken
        : card.cardType == MiniSeasonPassCardType.Premium && !isPremiumPurchased ? CellState.Locked
        : step <= reached ? CellState.Claimable : CellState.Ahead;

    public bool CanClaim(int step, MiniSeasonPassCardModel card) => StateOf(step, card, currentStep) == CellState.Claimable;

    public void ClaimCard(int step, MiniSeasonPassCardModel card) => persistentCardData.Add(new(step, card.cardType, isAchieved: true));

    /// <summary>Empties the stack of who has the premium track.</summary>
    public List<RewardItem> ClaimBigPrize(MiniSeasonPassDataModel pass)
    {
        if (!isPremiumPurchased) return [];
        var rewards = pass.BigPrizeCardModel.Times(timesReachMegaPrizeAndDidntGetReward);
        timesReachMegaPrizeAndDidntGetReward = 0;
        return rewards;
    }

    /// <summary>More hearts are none: they end with the pass.</summary>
    public bool HasPremiumGifts(MiniSeasonPassDataModel pass)
    {
        var reached = pass.Track().Transfer(Place);
        return reached.Stack > 0 || pass.MiniSeasonPassStepModels.Take(reached.Step + 1).Any(step => step.premiumCardModel.Rewards().Count > 0);
    }

    /// <summary>All that is reached and not taken; it counts as taken then.</summary>
    public List<RewardItem> ClaimLeftovers(MiniSeasonPassDataModel pass)
    {
        Place = pass.Track().Transfer(Place);
        List<RewardItem> rewards = [];
        foreach (var step in pass.MiniSeasonPassStepModels)
            foreach (var card in step.Cards().Where(card => CanClaim(step.stepIndex, card)))
            {
                rewards.AddRange(card.Rewards());
                ClaimCard(step.stepIndex, card);
            }
        return [.. rewards, .. ClaimBigPrize(pass)];
    }
}

public sealed record MiniSeasonPassPersistentCardData(int cardIndex, MiniSeasonPassCardType cardType, bool isAchieved);
