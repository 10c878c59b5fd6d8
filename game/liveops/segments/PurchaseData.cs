using System.Text.Json.Serialization;

namespace Wemble.LiveOps;

/// <summary>Where the player bought something. SAVE: don't change the numbers.</summary>
public enum PurchaseOriginType
{
    Shop = 0, SpecialOffer = 1, PiggyBank = 2, SeasonPass = 3, ProgressiveOffer = 4, EndlessTreasure = 5, SubscriptionCard = 6,
    MultipleStepSpecialOfferPopup = 7, InterstitialRemovalPackage = 8,
}

/// <summary>One purchase with real money. SAVE: don't rename the members.</summary>
public sealed class PurchaseData : IDated
{
    public PurchaseOriginType PurchaseOriginType;
    [JsonConverter(typeof(MomentConverter))] public DateTimeOffset PurchaseDate;
    public int PurchasePrice;
    public string? MarketSku;

    DateTimeOffset IDated.When { get => PurchaseDate; set => PurchaseDate = value; }
}
