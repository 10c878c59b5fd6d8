using System.Text.Json.Serialization;
using Wemble.Shop;

namespace Wemble.Passes;

/// <summary>
/// The three packs as this player sees them. The dates are set by whatever sells the packs: their own sale period, or the starting offer.
/// </summary>
public sealed class ProgressiveOfferModel
{
    const int PackCount = 3, FirstHighTier = 3;

    public ProgressiveOfferModelConfig progressiveOfferModelConfig = new();

    [JsonIgnore] public string eventName = "";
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

    /// <summary>Chooses the packs of coins and power-ups for the player's price group. The group is determined only once.</summary>
    public void SetEventPowerUpsConfigs()
    {
        if (ProgressiveOfferPrefData.UserGroup == -1) ProgressiveOfferPrefData.UserGroup = DetermineGroup();
        int group = ProgressiveOfferPrefData.UserGroup;
        progressiveOfferCardModels = [.. Enumerable.Range(0, PackCount).Select(FindPack)];

        ProgressiveOfferCardConfig FindPack(int packNumber) =>
            progressiveOfferModelConfig.configs.First(card => card.packageValue == packNumber && IsForGroup(card));

        bool IsForGroup(ProgressiveOfferCardConfig card) =>
            card.groupValue == group || card.groupValue == ProgressiveOfferCardConfig.AnyGroup;
    }

    /// <summary>
    /// Players who have never bought anything are in group 0. The others are grouped by what they have paid, or by their tier.
    /// </summary>
    int DetermineGroup()
    {
        if (!SODatabase.IsPlayerConverted()) return 0;
        if (!progressiveOfferModelConfig.groupsPaymentBased) return SODatabase.GetUserValue() < FirstHighTier ? 1 : 2;
        int paid = SODatabase.GetSpecialOfferUserPaidAmountUntilNow();
        return 1 + progressiveOfferModelConfig.groupsThreshold.Count(threshold => threshold <= paid);
    }
}
