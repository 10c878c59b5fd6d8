using Wemble.Inventory;

namespace Wemble.Passes;

public sealed class ProgressiveOfferModelConfig
{
    public List<ProgressiveOfferCardConfig> configs = [];

    /// <summary>Buyers are grouped by what they have paid for offers, in toman; else by their tier.</summary>
    public bool groupsPaymentBased;
    public List<int> groupsThreshold = [];
    public ProgressiveOfferScenarioModel progressiveOfferScenarioModel = new();
}

/// <summary>SAVE: an order keeps its card under these names.</summary>
public sealed class ProgressiveOfferCardConfig
{
    public const int AnyGroup = -1;

    public string name = "", id = "";

    /// <summary>Its slot, and the tier of buyers that it reaches.</summary>
    public int packageValue;
    public int groupValue;
    public List<ProgressiveOfferRewardItem> rewards = [];
    public string MarketSku = "", analyticsType = "", adjustKey = "", adjustKeySecond = "";

    /// <summary>Toman, percent, toman.</summary>
    public int rawPrice, discount, finalPrice;

    public List<RewardItem> Goods() => rewards.ConvertAll(reward => reward.ToRewardItem());
}

public sealed class ProgressiveOfferScenarioModel
{
    /// <summary>The ids of the scene at the first tap and of the last one.</summary>
    public List<int> TaskScenarios = [];
    public int PreviewTaskModel;
    public string PreviewDescription = "";
}
