using System.Text.Json.Nodes;
using static Wemble.ContentBuilder.DataFile;

namespace Wemble.ContentBuilder;

/// <summary>The short pass and the two chains of cards can be played to their end by everybody.</summary>
sealed class PassWeekStep : IBuildStep
{
    const string MiniPass = "data/LiveOps/MiniSeasonPass/Definition.json", Offer = "data/LiveOps/ProgressiveOffer/Definition.json";
    const string OfferLooks = "data/LiveOps/ProgressiveOffer/Looks.json", Packs = "data/ProgressiveOffer/ProgressiveOfferModel.json";

    public void Build(BuildContext context)
    {
        context.Check(MiniPass, StepFaults);
        if (context.Data(OfferLooks) is { } looks) context.Check(Offer, offer => CardFaults(offer, looks));
        context.Check(Packs, packs => PackFaults(packs["progressiveOfferModelConfig"]));
    }

    public static IEnumerable<string> StepFaults(JsonNode pass)
    {
        foreach (var (i, step) in Entries(pass["MiniSeasonPassStepModels"]).Index())
            if (Number(step["stepIndex"]) != i) yield return $"step {i} is missing: number the steps from 0 without a gap";
            else if (i > 0 && Number(step["pointsNeededToUnlock"]) <= 0) yield return $"step {i} costs nothing: give it \"pointsNeededToUnlock\"";
        if (Number(pass["BigPrizeCardModel"]?["pointsNeededToUnlock"]) <= 0) yield return "the big prize costs nothing: give it \"pointsNeededToUnlock\"";
    }

    public static IEnumerable<string> CardFaults(JsonNode offer, JsonNode looks) =>
        from segment in Entries(offer["SegmentsData"])
        from card in Entries(looks["CardModels"])
        where $"{card["Type"]}" != "Special" && !Entries(segment["CardsData"]).Any(data => $"{data["Key"]}" == $"{card["Key"]}")
        select $"segment {segment["SegmentID"]} lacks the card '{card["Key"]}': add it to its \"CardsData\"";

    public static IEnumerable<string> PackFaults(JsonNode? packs)
    {
        if (Entries(packs?["groupsThreshold"]).Count() > 1) yield return "there are only the groups 0 to 2: keep one threshold";
        for (int slot = 0; slot < 3; slot++)
            for (int group = 0; group < 3; group++)
                if (!Entries(packs?["configs"]).Any(card => Number(card["packageValue"]) == slot && (Number(card["groupValue"]) == group || Number(card["groupValue"]) == -1)))
                    yield return $"group {group} has no card in slot {slot}: add one with its \"groupValue\", or with -1";
    }

    static int Number(JsonNode? node) => int.TryParse(node?.ToString(), out int number) ? number : 0;
}
