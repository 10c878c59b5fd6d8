using System.Text.Json.Serialization;

namespace Wemble.Passes;

/// <summary>All that is stored of the offer. SAVE: the names, here and below.</summary>
public sealed class ProgressiveOfferPersistentDataModel
{
    public const string PrefKey = "progressive-offer-persistent-data-key";

    /// <summary>Runs that have ended or were completed, by the offer's key.</summary>
    public Dictionary<string, ProgressiveOfferPersistentData> History = [];
    public ProgressiveOfferPersistentData ActiveData = new();

    /// <summary>The cards of the player's segment, by their keys.</summary>
    public Dictionary<string, ProgressiveOfferCardDataModel> ActiveCardsData = [];
}

/// <summary>One run of an offer.</summary>
public sealed class ProgressiveOfferPersistentData
{
    public string ID = "", Key = "";
    [JsonConverter(typeof(MomentConverter))] public DateTimeOffset PreActiveTime, StartTime, EndTime;
    public Dictionary<string, ProgressiveOfferPersistentCardData> CardsData = [];
    public int StartSegmentID;
    public bool SegmentInitialized, SeenStartTask, SeenPopup, SeenTutorial, Ended, Completed;

    public ProgressiveOfferPersistentCardData Card(string key) => CardsData.GetValueOrDefault(key);

    /// <summary>Opens the next card, and only that.</summary>
    public void Take(string key, IEnumerable<ProgressiveOfferCardAssetModel> chain)
    {
        CardsData[key] = new(CanBuy: false, IsBought: true);
        OpenNext(chain);
    }

    public void OpenNext(IEnumerable<ProgressiveOfferCardAssetModel> chain)
    {
        bool isPreviousTaken = true;
        foreach (var card in chain.Where(card => !card.IsSpecial))
        {
            bool isTaken = Card(card.Key).IsBought;
            CardsData[card.Key] = new(isPreviousTaken && !isTaken, isTaken);
            isPreviousTaken = isTaken;
        }
    }

    /// <summary>The special card whose forerunner is taken.</summary>
    public ProgressiveOfferCardAssetModel? DueSpecial(List<ProgressiveOfferCardAssetModel> chain)
    {
        for (int i = 1; i < chain.Count; i++)
            if (chain[i].IsSpecial && !Card(chain[i].Key).IsBought && Card(chain[i - 1].Key).IsBought) return chain[i];
        return null;
    }
}

public readonly record struct ProgressiveOfferPersistentCardData(bool CanBuy, bool IsBought);
