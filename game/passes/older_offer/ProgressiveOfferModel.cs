using System.Text.Json.Serialization;
using Wemble.Shop;

namespace Wemble.Passes;

/// <summary>The three packs as this player sees them. Whoever shows them, their own window or the starting offer, sets the dates.</summary>
public sealed class ProgressiveOfferModel
{
    const int Slots = 3, FirstHighTier = 3;

    public ProgressiveOfferModelConfig progressiveOfferModelConfig = new();

    [JsonIgnore] public string eventName = "";
    [JsonIgnore] public DateTimeOffset preActiveEndDate, endDate;

    /// <summary>One for each slot, once <see cref="SetEventPowerUpsConfigs"/> has chosen them.</summary>
    [JsonIgnore] public List<ProgressiveOfferCardConfig> progressiveOfferCardModels = [];

    public static ProgressiveOfferModel Current => Run.Current.Get<Assets>().Load<ProgressiveOfferModel>("data/ProgressiveOffer/ProgressiveOfferModel")!;

    [JsonIgnore] public ProgressiveOfferScenarioModel Scenes => progressiveOfferModelConfig.progressiveOfferScenarioModel;

    public void SetEventConfigs(string name, DateTimeOffset startTime, DateTimeOffset endTime) => (eventName, preActiveEndDate, endDate) = (name, startTime, endTime);

    /// <summary>The first call puts the player into their group for good.</summary>
    public void SetEventPowerUpsConfigs()
    {
        if (ProgressiveOfferPrefData.UserGroup == -1) ProgressiveOfferPrefData.UserGroup = DetermineGroup();
        int group = ProgressiveOfferPrefData.UserGroup;
        progressiveOfferCardModels = [.. Enumerable.Range(0, Slots).Select(slot => progressiveOfferModelConfig.configs
            .First(card => card.packageValue == slot && (card.groupValue == group || card.groupValue == ProgressiveOfferCardConfig.AnyGroup)))];
    }

    int DetermineGroup()
    {
        if (!SODatabase.IsPlayerConverted()) return 0;
        if (!progressiveOfferModelConfig.groupsPaymentBased) return SODatabase.GetUserValue() < FirstHighTier ? 1 : 2;
        int paid = SODatabase.GetSpecialOfferUserPaidAmountUntilNow();
        return 1 + progressiveOfferModelConfig.groupsThreshold.Count(threshold => threshold <= paid);
    }
}
