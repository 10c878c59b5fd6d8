using System.Text.Json.Serialization;
using Wemble.Shop;

namespace Wemble.Passes;

/// <summary>
/// The three packs that this player can buy, and when. Two offers sell them, and each sets its own name and dates here:
/// <see cref="ProgressiveOfferLogic"/> and the shop's starting offer.
/// </summary>
public sealed class ProgressiveOfferModel
{
    const int PackCount = 3;

    public ProgressiveOfferModelConfig progressiveOfferModelConfig = new();

    /// <summary>Which of the two offers has set the dates.</summary>
    [JsonIgnore] public string eventName = "";

    /// <summary>The start and the end of the sale. Before the start, the packs are only announced.</summary>
    [JsonIgnore] public DateTimeOffset preActiveEndDate, endDate;

    /// <summary>The three packs in their order. Empty until <see cref="SetEventPowerUpsConfigs"/> has chosen them.</summary>
    [JsonIgnore] public List<ProgressiveOfferCardConfig> progressiveOfferCardModels = [];

    public static ProgressiveOfferModel Current =>
        Run.Current.Get<Assets>().Load<ProgressiveOfferModel>("data/ProgressiveOffer/ProgressiveOfferModel")!;

    [JsonIgnore] public ProgressiveOfferScenarioModel Scenes => progressiveOfferModelConfig.progressiveOfferScenarioModel;

    public void SetEventConfigs(string name, DateTimeOffset startTime, DateTimeOffset endTime)
    {
        eventName = name;
        preActiveEndDate = startTime;
        endDate = endTime;
    }

    /// <summary>
    /// Chooses the packs for the player's price group. The group is determined only once, so a purchase doesn't change the other packs.
    /// </summary>
    public void SetEventPowerUpsConfigs()
    {
        if (ProgressiveOfferPrefData.UserGroup == -1) ProgressiveOfferPrefData.UserGroup = DetermineGroup();
        int group = ProgressiveOfferPrefData.UserGroup;
        progressiveOfferCardModels = [.. Enumerable.Range(0, PackCount).Select(FindPack)];

        ProgressiveOfferCardConfig FindPack(int packNumber) =>
            progressiveOfferModelConfig.configs.First(pack => pack.packageValue == packNumber && IsForGroup(pack));

        bool IsForGroup(ProgressiveOfferCardConfig pack) =>
            pack.groupValue == group || pack.groupValue == ProgressiveOfferCardConfig.AnyGroup;
    }

    /// <summary>
    /// Players who have never bought anything are in group 0. The others are grouped by what they have paid, or by their buyer tier.
    /// </summary>
    int DetermineGroup()
    {
        const int lowestTierOfGroup2 = 3;
        if (!SODatabase.IsPlayerConverted()) return 0;
        if (!progressiveOfferModelConfig.groupsPaymentBased) return SODatabase.GetUserValue() < lowestTierOfGroup2 ? 1 : 2;
        int paid = SODatabase.GetSpecialOfferUserPaidAmountUntilNow();
        return 1 + progressiveOfferModelConfig.groupsThreshold.Count(threshold => threshold <= paid);
    }
}
