namespace Wemble.Passes;

/// <summary>A pass as the server defines it. SAVE: the names.</summary>
public sealed class MiniSeasonPassDataModel
{
    public const string EventName = "MiniSeasonPass";

    const int UsualAddedHearts = 3;

    public int ID { get; set; }

    /// <summary>Its own name, the same from week to week; null: there is none.</summary>
    public string? Key;
    public int MinLevel;
    public MiniSeasonPassPurchaseModel PurchaseModel = new();
    public List<SeasonPassTableItem> MedalsTable = [];
    public List<MiniSeasonPassStepModel> MiniSeasonPassStepModels = [];
    public MiniSeasonPassBigPrizeCardModel BigPrizeCardModel = new();

    public PassTrack Track() =>
        new(MiniSeasonPassStepModels.ConvertAll(step => step.pointsNeededToUnlock), BigPrizeCardModel.pointsNeededToUnlock, MiniSeasonPassStepModels.Count + 1);

    public int GetAddedHeart() => MiniSeasonPassStepModels.Find(step => step.premiumCardModel.IsMoreHearts)?.premiumCardModel.adderHeartNumber ?? UsualAddedHearts;

    /// <returns>Why it can't be played; null: it can.</returns>
    public string? Fault()
    {
        if (string.IsNullOrEmpty(Key)) return "it has no key";
        if (MiniSeasonPassStepModels.Count == 0) return "it has no steps";
        foreach (var (i, step) in MiniSeasonPassStepModels.Index())
        {
            if (step?.stepIndex != i) return $"step {i} is missing";
            if (i > 0 && step.pointsNeededToUnlock <= 0) return $"step {i} costs no medals";
            if (step.freeCardModel.cardType == step.premiumCardModel.cardType) return $"both cards of step {i} are of one kind";
            if (step.Cards().Any(card => card.Rewards().Contains(null!))) return $"a card of step {i} is broken";
        }
        if (MedalsTable.Contains(null!) || BigPrizeCardModel.bigRewardItems.Contains(null!)) return "a list has an empty entry";
        return BigPrizeCardModel.pointsNeededToUnlock <= 0 ? "the big prize costs no medals" : null;
    }
}
