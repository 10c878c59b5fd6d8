using System.Text.Json.Serialization;
using Wemble.Inventory;

namespace Wemble.Passes;

/// <summary>How far the player has come in one mini pass. SAVE: don't rename, because stored data contains these names.</summary>
public sealed class MiniSeasonPassProgressData
{
    public int timesReachMegaPrizeAndDidntGetReward;
    public bool isPremiumPurchased, isIntroShown, isExtraHeartActivated;

    /// <summary>Whether the pass has run for this player. If not, for example because of a low level, it ends without a dialog.</summary>
    public bool wasActive;
    public int currentStep, collectedPoints, currentPoints;

    /// <summary>The gifts that the player has taken.</summary>
    public List<MiniSeasonPassPersistentCardData> persistentCardData = [];

    /// <summary>
    /// Whether the player has a higher maximum of hearts while the pass runs. The premium track always brings it, even if it was paid when
    /// a wrong clock had ended the pass.
    /// </summary>
    [JsonIgnore] public bool HasMoreHearts => isExtraHeartActivated || isPremiumPurchased;

    /// <summary>Where the player stands on the track. The stored names call the medals "points".</summary>
    [JsonIgnore]
    public PassPlace PlaceOnTrack
    {
        get => new(currentStep, currentPoints, collectedPoints, timesReachMegaPrizeAndDidntGetReward);
        set
        {
            currentStep = value.Step;
            currentPoints = value.MedalsInBar;
            collectedPoints = value.NewMedals;
            timesReachMegaPrizeAndDidntGetReward = value.WaitingPrizes;
        }
    }

    // PERF: the cards call this in every frame. A loop allocates nothing, a lambda would.
    public bool IsCardClaimed(int step, MiniSeasonPassCardType type)
    {
        foreach (var card in persistentCardData)
            if (card.cardIndex == step && card.cardType == type) return card.isAchieved;
        return false;
    }

    /// <param name="reachedStep">The last step that counts as reached. During an animation it is behind the stored one.</param>
    public CellState StateOf(int step, MiniSeasonPassCardModel card, int reachedStep)
    {
        if (IsCardClaimed(step, card.cardType)) return CellState.Taken;
        if (card.cardType == MiniSeasonPassCardType.Premium && !isPremiumPurchased) return CellState.Locked;
        return step <= reachedStep ? CellState.Claimable : CellState.Ahead;
    }

    public bool CanClaim(int step, MiniSeasonPassCardModel card) => StateOf(step, card, currentStep) == CellState.Claimable;

    public void ClaimCard(int step, MiniSeasonPassCardType type) => persistentCardData.Add(new(step, type, isAchieved: true));

    /// <summary>
    /// Takes all big prizes that the player has reached. Without the premium track, the player gets nothing, and the prizes keep waiting.
    /// </summary>
    public List<RewardItem> ClaimBigPrizes(MiniSeasonPassDataModel pass)
    {
        if (!isPremiumPurchased) return [];
        var rewards = pass.BigPrizeCardModel.RewardsOf(timesReachMegaPrizeAndDidntGetReward);
        timesReachMegaPrizeAndDidntGetReward = 0;
        return rewards;
    }

    /// <summary>
    /// Whether the player has reached any gift of the premium track. The gift of more hearts doesn't count, because it ends with the pass.
    /// </summary>
    public bool HasReachedPremiumGifts(MiniSeasonPassDataModel pass)
    {
        var place = pass.GetTrack().MoveAllMedalsToBars(PlaceOnTrack);
        if (place.WaitingPrizes > 0) return true;
        var reachedSteps = pass.MiniSeasonPassStepModels.Take(place.Step + 1);
        return reachedSteps.Any(step => step.premiumCardModel.Rewards().Count > 0);
    }

    /// <summary>
    /// Takes all gifts that the player has reached and not taken. Collected medals count, even if they aren't in the bar yet.
    /// </summary>
    public List<RewardItem> ClaimReachedGifts(MiniSeasonPassDataModel pass)
    {
        PlaceOnTrack = pass.GetTrack().MoveAllMedalsToBars(PlaceOnTrack);
        List<RewardItem> rewards = [];
        foreach (var step in pass.MiniSeasonPassStepModels)
        {
            foreach (var card in step.Cards())
            {
                if (!CanClaim(step.stepIndex, card)) continue;
                rewards.AddRange(card.Rewards());
                ClaimCard(step.stepIndex, card.cardType);
            }
        }
        return [.. rewards, .. ClaimBigPrizes(pass)];
    }
}

/// <param name="cardIndex">The card's step.</param>
/// <param name="isAchieved">Whether the player has taken the gift.</param>
public sealed record MiniSeasonPassPersistentCardData(int cardIndex, MiniSeasonPassCardType cardType, bool isAchieved);
