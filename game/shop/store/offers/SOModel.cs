using System.Text.Json.Serialization;
using Wemble.Inventory;

namespace Wemble.Shop;

/// <summary>An offer: what it holds, what it costs and when it comes. SAVE: the short names, which are also the server's.</summary>
public sealed class SOModel : IChecked
{
    public string? FindFault() => Goods().Length == 0 ? "it sells nothing: give it goods" : null;

    public string id = "";

    /// <summary>A term, or words that stand as they are.</summary>
    [JsonPropertyName("nm")] public string name = "";
    [JsonPropertyName("si")] public int segmentID;
    [JsonPropertyName("ms")] public string marketSku = "";

    /// <summary>The tier of buyers that its purchase reaches.</summary>
    [JsonPropertyName("pv")] public int packageValue;
    [JsonPropertyName("ant")] public string analyticsType = "SpecialOffer";
    [JsonPropertyName("ak")] public string adjustKey = "";
    [JsonPropertyName("aks")] public string adjustKeySecond = "";

    [JsonPropertyName("enb")] public bool enabled;
    [JsonPropertyName("hcc")] public bool hasConversionCheck;
    [JsonPropertyName("fcp")] public bool forConvertedPlayers;
    [JsonPropertyName("hlc")] public bool hasLevelCheck;
    [JsonPropertyName("al")] public int activationLevel;
    [JsonPropertyName("hhc")] public bool hasHeartCheck;
    [JsonPropertyName("ahc")] public int activationHeartCount;
    [JsonPropertyName("hcc2")] public bool hasCoinCheck;
    [JsonPropertyName("acc")] public int activationCoinCount;
    [JsonPropertyName("hdaic")] public bool hasDaysAfterInstallCheck;
    [JsonPropertyName("rdai")] public double requiredDaysAfterInstall;

    /// <summary>In hours.</summary>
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

    /// <summary>Before the discount, in toman.</summary>
    [JsonPropertyName("pr")] public double price;
    [JsonPropertyName("di")] public double discount;
    [JsonPropertyName("fp")] public double finalPrice;

    /// <summary>In the order in which they are given; the hearts in minutes.</summary>
    public RewardItem[] Goods() => Some(new(RewardType.Coin, gold), Hearts, new(RewardType.Bomb, bombs), new(RewardType.Pinwheel, pinwheels),
        new(RewardType.Rake, rakes), new(RewardType.Rocket, rockets), new(RewardType.Trowel, trowels), new(RewardType.WaterPipe, waterPipes));

    /// <summary>All but the coins, in the order in which they are shown.</summary>
    public RewardItem[] Things() => Some(Hearts, new(RewardType.Bomb, bombs), new(RewardType.Pinwheel, pinwheels),
        new(RewardType.Trowel, trowels), new(RewardType.Rake, rakes), new(RewardType.WaterPipe, waterPipes), new(RewardType.Rocket, rockets));

    RewardItem Hearts => new(RewardType.InfiniteHeart, infiniteHearts * 60);

    static RewardItem[] Some(params RewardItem[] items) => Array.FindAll(items, item => item.Value > 0);
}
