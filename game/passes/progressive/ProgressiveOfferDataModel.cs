using System.Text.Json.Serialization;
using Wemble.Inventory;

namespace Wemble.Passes;

/// <summary>The progressive offer as the server sends it. SAVE: don't rename, because the server uses these names.</summary>
public sealed class ProgressiveOfferDataModel
{
    public const string EventName = "ProgressiveOffer";

    /// <summary>The offer's name, the same each week. Empty if no offer has come from the server.</summary>
    public string Key = "";
    public int MinLevel;
    public List<ProgressiveOfferSegmentData> SegmentsData = [];

    /// <summary>A number that is different each week.</summary>
    public int ID { get; set; }

    /// <summary>Checks whether the offer has valid data for all these cards, in each of these segments.</summary>
    /// <returns>Why the offer can't be played. Null if it can.</returns>
    public string? FindFault(IEnumerable<int> segments, IReadOnlyList<ProgressiveOfferCardAssetModel> cards)
    {
        foreach (int id in segments)
        {
            var segment = SegmentsData.Find(data => data?.SegmentID == id);
            if (segment == null) return $"segment {id} is missing";

            bool hasBrokenCard = segment.CardsData.Exists(data => data == null || data.Price < 0 || data.RewardItems.Contains(null!));
            if (hasBrokenCard) return $"segment {id} has a broken card";

            // The special card is the prize in the garden. It needs no price and no rewards.
            var missing = cards.FirstOrDefault(card => !card.IsSpecial && !segment.CardsData.Exists(data => data.Key == card.Key));
            if (missing != null) return $"segment {id} lacks the card '{missing.Key}'";
        }
        return null;
    }
}

/// <summary>The cards for one segment of players. Each segment can have other prices and rewards.</summary>
public sealed class ProgressiveOfferSegmentData
{
    public int SegmentID;
    public List<ProgressiveOfferCardDataModel> CardsData = [];
}

/// <summary>
/// What one card costs and contains. <see cref="ProgressiveOfferCardAssetModel"/> with the same key says how the card looks.
/// </summary>
public sealed class ProgressiveOfferCardDataModel
{
    public string Key = "", Sku = "";

    /// <summary>In percent. It is already taken off the price.</summary>
    public int Discount;
    public List<RewardItem> RewardItems = [];

    /// <summary>In toman.</summary>
    public int Price;

    [JsonIgnore] public bool IsFree => Price == 0 || Sku == "";
}
