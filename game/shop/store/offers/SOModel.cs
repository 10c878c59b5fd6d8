using System.Text.Json.Serialization;
using Wemble.Inventory;

namespace Wemble.Shop;

/// <summary>
/// An offer: its goods, its price, and the conditions under which it appears. The server sends it with the same JSON names. SAVE: don't
/// change them.
/// </summary>
public sealed class SOModel : IChecked
{
    public string? FindFault() => Goods().Length == 0 ? "it sells nothing: give it goods" : null;

    public string id = "";

    /// <summary>The key of a translated text, or the text itself.</summary>
    [JsonPropertyName("nm")] public string name = "";
    [JsonPropertyName("si")] public int segmentID;  // only for starter packs: the segment of players that gets this one
    [JsonPropertyName("ms")] public string marketSku = "";

    /// <summary>The buyer tier that the player reaches by buying this offer.</summary>
    [JsonPropertyName("pv")] public int packageValue;
    [JsonPropertyName("ant")] public string analyticsType = "SpecialOffer";
    [JsonPropertyName("ak")] public string adjustKey = "";  // the name of Adjust's event if it is the player's first purchase
    [JsonPropertyName("aks")] public string adjustKeySecond = "";  // the same for all later purchases

    [JsonPropertyName("enb")] public bool enabled;

    // If hasConversionCheck is true, the offer is only for "converted" players, who have paid before, or only for all others.
    [JsonPropertyName("hcc")] public bool hasConversionCheck;
    [JsonPropertyName("fcp")] public bool forConvertedPlayers;

    // Each of these conditions counts only if its "has" field is true. The player must have reached the level, must once have had no more
    // than this many hearts, and must have no more than this many coins now.
    [JsonPropertyName("hlc")] public bool hasLevelCheck;
    [JsonPropertyName("al")] public int activationLevel;
    [JsonPropertyName("hhc")] public bool hasHeartCheck;
    [JsonPropertyName("ahc")] public int activationHeartCount;
    [JsonPropertyName("hcc2")] public bool hasCoinCheck;
    [JsonPropertyName("acc")] public int activationCoinCount;
    [JsonPropertyName("hdaic")] public bool hasDaysAfterInstallCheck;
    [JsonPropertyName("rdai")] public double requiredDaysAfterInstall;

    /// <summary>How long the offer can be bought, in hours.</summary>
    [JsonPropertyName("ad"), Duration] public int activeDuration;

    [JsonPropertyName("hrlaloc")] public bool hasRequiredLevelsAfterLastOfferCheck;
    [JsonPropertyName("rlal")] public int requiredLevelsAfterLastOffer;
    [JsonPropertyName("hrhaloc")] public bool hasRequiredHoursAfterLastOfferCheck;
    [JsonPropertyName("rhal")] public int requiredHoursAfterLastOffer;
    [JsonPropertyName("hrsaloc")] public bool hasRequiredSessionsAfterLastOfferCheck;
    [JsonPropertyName("rsalo")] public int requiredSessionsAfterLastOffer;
    [JsonPropertyName("hrsape")] public bool hasRequiredSessionsAfterPocketEmpty;
    [JsonPropertyName("rsape")] public int requiredSessionsAfterPocketEmpty;
    [JsonPropertyName("hrhape")] public bool hasRequiredHoursAfterPocketEmpty;
    [JsonPropertyName("rhape")] public int requiredHoursAfterPocketEmpty;
    [JsonPropertyName("hrsallpc")] public bool hasRequiredSessionsAfterLastLevelProgressCheck;
    [JsonPropertyName("rsallp")] public int requiredSessionsAfterLastLevelProgress;

    // If hasInventoryCheck is true, the offer is for players who have few power-ups (rockets, bombs, pinwheels) or few boosters (trowels,
    // rakes, water pipes). "Few" means: all three kinds together are no more than the first limit, or two kinds are below the limit for
    // two.
    [JsonPropertyName("hic")] public bool hasInventoryCheck;
    [JsonPropertyName("puelt")] public int powerUpsEqualLowerThan;
    [JsonPropertyName("tpuelt")] public int twoPowerUpsEqualLowerThan;
    [JsonPropertyName("buelt")] public int boostersEqualLowerThan;
    [JsonPropertyName("tbelt")] public int twoBoostersEqualLowerThan;

    [JsonPropertyName("go")] public int gold;
    [JsonPropertyName("ro")] public int rockets;
    [JsonPropertyName("bo")] public int bombs;
    [JsonPropertyName("pi")] public int pinwheels;
    [JsonPropertyName("tr")] public int trowels;
    [JsonPropertyName("ra")] public int rakes;
    [JsonPropertyName("wp")] public int waterPipes;

    /// <summary>In hours.</summary>
    [JsonPropertyName("ih")] public int infiniteHearts;

    /// <summary>The price before the discount, in toman.</summary>
    [JsonPropertyName("pr")] public double price;

    /// <summary>In percent.</summary>
    [JsonPropertyName("di")] public double discount;

    [JsonPropertyName("fp")] public double finalPrice;

    /// <summary>All goods, in the order in which the player gets them.</summary>
    public RewardItem[] Goods() => WithoutEmpty(
        new(RewardType.Coin, gold), Hearts,
        new(RewardType.Bomb, bombs), new(RewardType.Pinwheel, pinwheels), new(RewardType.Rake, rakes),
        new(RewardType.Rocket, rockets), new(RewardType.Trowel, trowels), new(RewardType.WaterPipe, waterPipes));

    /// <summary>All goods except the coins, in the order in which the offer's dialog shows them.</summary>
    public RewardItem[] GoodsExceptCoins() => WithoutEmpty(
        Hearts,
        new(RewardType.Bomb, bombs), new(RewardType.Pinwheel, pinwheels), new(RewardType.Trowel, trowels),
        new(RewardType.Rake, rakes), new(RewardType.WaterPipe, waterPipes), new(RewardType.Rocket, rockets));

    /// <summary>The reward's value is in minutes, infiniteHearts is in hours.</summary>
    RewardItem Hearts => new(RewardType.InfiniteHeart, infiniteHearts * 60);

    static RewardItem[] WithoutEmpty(params RewardItem[] items) => Array.FindAll(items, item => item.Value > 0);
}
