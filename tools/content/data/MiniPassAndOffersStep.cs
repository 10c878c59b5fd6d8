using System.Text.Json.Nodes;
using static Wemble.ContentBuilder.DataFile;

namespace Wemble.ContentBuilder;

/// <summary>
/// Checks the steps of the mini pass (Tea Week), and that no card is missing in the two offers that are chains of cards: the peacock's
/// offer, and an older one with a parcel van.
/// </summary>
sealed class MiniPassAndOffersStep : IBuildStep
{
    const string MiniPass = "data/LiveOps/MiniSeasonPass/Definition.json";
    const string PeacockOffer = "data/LiveOps/ProgressiveOffer/Definition.json";
    const string PeacockOfferLooks = "data/LiveOps/ProgressiveOffer/Looks.json";
    const string OlderOffer = "data/ProgressiveOffer/ProgressiveOfferModel.json";

    public void Build(BuildContext context)
    {
        context.Check(MiniPass, MiniPassFaults);
        var looks = context.ReadJson(PeacockOfferLooks);
        if (looks != null) context.Check(PeacockOffer, offer => PeacockOfferFaults(offer, looks));
        context.Check(OlderOffer, offer => OlderOfferFaults(offer["progressiveOfferModelConfig"]));
    }

    /// <summary>The steps of the mini pass must be numbered without a gap, and each but the first one must cost points.</summary>
    public static IEnumerable<string> MiniPassFaults(JsonNode pass)
    {
        foreach (var (index, step) in Entries(pass["MiniSeasonPassStepModels"]).Index())
        {
            if (ToInt(step["stepIndex"]) != index)
                yield return $"step {index} is missing: number the steps from 0 without a gap";
            else if (index > 0 && ToInt(step["pointsNeededToUnlock"]) <= 0)
                yield return $"step {index} costs nothing: give it \"pointsNeededToUnlock\"";
        }
        if (ToInt(pass["BigPrizeCardModel"]?["pointsNeededToUnlock"]) <= 0)
            yield return "the big prize costs nothing: give it \"pointsNeededToUnlock\"";
    }

    /// <summary>Each segment of players must have data for all cards of the offer, except the special one: that is the big prize.</summary>
    public static IEnumerable<string> PeacockOfferFaults(JsonNode offer, JsonNode looks) =>
        from segment in Entries(offer["SegmentsData"])
        from card in Entries(looks["CardModels"])
        where $"{card["Type"]}" != "Special" && !Entries(segment["CardsData"]).Any(data => $"{data["Key"]}" == $"{card["Key"]}")
        select $"segment {segment["SegmentID"]} lacks the card '{card["Key"]}': add it to its \"CardsData\"";

    /// <summary>In the older offer, each of the three groups of players must have a card for each of the three slots.</summary>
    public static IEnumerable<string> OlderOfferFaults(JsonNode? offer)
    {
        const int Slots = 3, Groups = 3, AllGroups = -1;
        // Group 0 has never bought anything. One threshold divides the others into those who have paid less and those who have paid more.
        if (Entries(offer?["groupsThreshold"]).Count() > 1) yield return "there are only the groups 0 to 2: keep one threshold";
        for (int slot = 0; slot < Slots; slot++)
        {
            for (int group = 0; group < Groups; group++)
            {
                // Despite its name, "packageValue" is the number of the card's slot, from 0.
                bool hasCard = Entries(offer?["configs"]).Any(card =>
                    ToInt(card["packageValue"]) == slot && (ToInt(card["groupValue"]) == group || ToInt(card["groupValue"]) == AllGroups));
                if (!hasCard) yield return $"group {group} has no card in slot {slot}: add one with its \"groupValue\", or with -1";
            }
        }
    }

    /// <returns>0 if the node is missing or no whole number.</returns>
    static int ToInt(JsonNode? node) => int.TryParse(node?.ToString(), out int number) ? number : 0;
}
