using System.Text.Json.Serialization;
using Wemble.Inventory;

namespace Wemble.Passes;

/// <summary>The offer as the server sends it. SAVE: the names.</summary>
public sealed class ProgressiveOfferDataModel
{
    public const string EventName = "ProgressiveOffer";

    /// <summary>Its identity from week to week; empty: none has come.</summary>
    public string Key = "";
    public int MinLevel;
    public List<ProgressiveOfferSegmentData> SegmentsData = [];

    public int ID { get; set; }

    /// <returns>Why it can't be played with these cards; null: it can.</returns>
    public string? Fault(IEnumerable<int> segments, IReadOnlyList<ProgressiveOfferCardAssetModel> chain)
    {
        foreach (int id in segments)
        {
            if (SegmentsData.Find(segment => segment?.SegmentID == id) is not { } found) return $"segment {id} is missing";
            if (found.CardsData.Exists(card => card == null || card.Price < 0 || card.RewardItems.Contains(null!))) return $"segment {id} has a broken card";
            if (chain.FirstOrDefault(card => !card.IsSpecial && !found.CardsData.Exists(data => data.Key == card.Key)) is { } lacking)
                return $"segment {id} lacks the card '{lacking.Key}'";
        }
        return null;
    }
}

public sealed class ProgressiveOfferSegmentData
{
    public int SegmentID;
    public List<ProgressiveOfferCardDataModel> CardsData = [];
}

public sealed class ProgressiveOfferCardDataModel
{
    public string Key = "", Sku = "";
    public int Discount;
    public List<RewardItem> RewardItems = [];

    /// <summary>In toman.</summary>
    public int Price;

    [JsonIgnore] public bool IsFree => Price == 0 || Sku == "";
}
