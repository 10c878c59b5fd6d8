using Wemble.Inventory;

namespace Wemble.Passes;

/// <summary>The packs of all price groups, and how players are divided into these groups.</summary>
public sealed class ProgressiveOfferModelConfig
{
    public List<ProgressiveOfferCardConfig> configs = [];

    /// <summary>Whether buyers are grouped by what they have paid for offers. Otherwise their buyer tier decides.</summary>
    public bool groupsPaymentBased;

    /// <summary>In toman. Each threshold that a buyer has reached puts them into the next higher group.</summary>
    public List<int> groupsThreshold = [];
    public ProgressiveOfferScenarioModel progressiveOfferScenarioModel = new();
}

/// <summary>One pack for one price group. SAVE: orders contain the pack under these names.</summary>
public sealed class ProgressiveOfferCardConfig
{
    public const int AnyGroup = -1;

    public string name = "", id = "";

    /// <summary>The pack's place in the order, from 0.</summary>
    public int packageValue;

    /// <summary>The price group for which the pack is meant, or <see cref="AnyGroup"/>.</summary>
    public int groupValue;
    public List<ProgressiveOfferRewardItem> rewards = [];
    public string MarketSku = "", analyticsType = "";

    /// <summary>The names of Adjust's events: for the player's first purchase, and for later ones.</summary>
    public string adjustKey = "", adjustKeySecond = "";

    /// <summary>In toman, before and after the discount.</summary>
    public int rawPrice, finalPrice;

    /// <summary>In percent.</summary>
    public int discount;

    public List<RewardItem> Goods() => rewards.ConvertAll(reward => reward.ToRewardItem());
}

/// <summary>The scenes of the parcel van.</summary>
public sealed class ProgressiveOfferScenarioModel
{
    /// <summary>
    /// Two ids: the scene that plays when the player taps the icon for the first time, and the scene that brings the van.
    /// </summary>
    public List<int> TaskScenarios = [];

    /// <summary>The id of the scene that shows the van in the garden without giving it, and the term of the text beside it.</summary>
    public int PreviewTaskModel;
    public string PreviewDescription = "";
}
