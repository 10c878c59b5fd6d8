namespace Wemble.Passes;

/// <summary>
/// A mini pass as the server defines it: its steps, gifts and prices. SAVE: don't rename, because the server uses these names.
/// </summary>
public sealed class MiniSeasonPassDataModel
{
    public const string EventName = "MiniSeasonPass";

    const int DefaultAddedHearts = 3;

    /// <summary>A number that is different each week.</summary>
    public int ID { get; set; }

    /// <summary>The pass's name, the same each week. Null if there is no pass.</summary>
    public string? Key;
    public int MinLevel;
    public MiniSeasonPassPurchaseModel PurchaseModel = new();
    public List<SeasonPassTableItem> MedalsTable = [];
    public List<MiniSeasonPassStepModel> MiniSeasonPassStepModels = [];
    public MiniSeasonPassBigPrizeCardModel BigPrizeCardModel = new();

    public PassTrack GetTrack()
    {
        var costs = MiniSeasonPassStepModels.ConvertAll(step => step.pointsNeededToUnlock);
        // After the last step, the player only gets big prizes. The step number still rises by 2 then.
        return new(costs, BigPrizeCardModel.pointsNeededToUnlock, HighestStep: MiniSeasonPassStepModels.Count + 1);
    }

    /// <summary>By how many hearts the premium track raises the maximum.</summary>
    public int GetAddedHeart()
    {
        var heartStep = MiniSeasonPassStepModels.Find(step => step.premiumCardModel.IsMoreHearts);
        return heartStep?.premiumCardModel.adderHeartNumber ?? DefaultAddedHearts;
    }

    /// <returns>Why the pass can't be played. Null if it can.</returns>
    public string? FindFault()
    {
        if (string.IsNullOrEmpty(Key)) return "it has no key";
        if (MiniSeasonPassStepModels.Count == 0) return "it has no steps";
        foreach (var (i, step) in MiniSeasonPassStepModels.Index())
        {
            if (step?.stepIndex != i) return $"step {i} is missing";
            if (i > 0 && step.pointsNeededToUnlock <= 0) return $"step {i} costs no medals";

            // Taken cards are stored by their step and kind. So two cards of one kind couldn't be told apart.
            if (step.freeCardModel.cardType == step.premiumCardModel.cardType) return $"both cards of step {i} are of one kind";
            if (step.Cards().Any(card => card.Rewards().Contains(null!))) return $"a card of step {i} is broken";
        }
        if (MedalsTable.Contains(null!) || BigPrizeCardModel.bigRewardItems.Contains(null!)) return "a list has an empty entry";
        return BigPrizeCardModel.pointsNeededToUnlock <= 0 ? "the big prize costs no medals" : null;
    }
}
