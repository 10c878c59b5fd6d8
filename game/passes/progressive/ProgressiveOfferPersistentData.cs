using System.Text.Json.Serialization;

namespace Wemble.Passes;

/// <summary>
/// The stored data of the progressive offer: the current one, and earlier ones. SAVE: don't change the names in this file, because saves
/// use them.
/// </summary>
public sealed class ProgressiveOfferPersistentDataModel
{
    public const string PrefKey = "progressive-offer-persistent-data-key";

    /// <summary>Offers that have ended or that the player has completed, by <see cref="ProgressiveOfferDataModel.Key"/>.</summary>
    public Dictionary<string, ProgressiveOfferPersistentData> History = [];
    public ProgressiveOfferPersistentData ActiveData = new();

    /// <summary>The prices and rewards of the cards for this player, by the cards' keys.</summary>
    public Dictionary<string, ProgressiveOfferCardDataModel> ActiveCardsData = [];
}

/// <summary>How far the player has come with the offer of one week.</summary>
public sealed class ProgressiveOfferPersistentData
{
    /// <summary>The key is the offer's name, the same each week. The ID is different each week.</summary>
    public string ID = "", Key = "";
    [JsonConverter(typeof(MomentConverter))] public DateTimeOffset PreActiveTime, StartTime, EndTime;

    /// <summary>Which cards the player has taken or can take, by the cards' keys.</summary>
    public Dictionary<string, ProgressiveOfferPersistentCardData> CardsData = [];

    /// <summary>The player's segment when this offer, or the one that it replaced, began. It decides the prices and rewards.</summary>
    public int StartSegmentID;
    public bool SegmentInitialized;

    /// <summary>What the player has seen: the scene at the offer's start, the dialog with the cards, and the prize's preview.</summary>
    public bool SeenStartTask, SeenPopup, SeenTutorial;

    /// <summary>Ended: the offer's time is over. Completed: the player has got the prize, so the offer never comes again.</summary>
    public bool Ended, Completed;

    public bool CanTake(string card) => CardsData.GetValueOrDefault(card).CanBuy;
    public bool IsTaken(string card) => CardsData.GetValueOrDefault(card).IsBought;

    /// <summary>Marks a card as taken, and opens the next one.</summary>
    /// <param name="cards">All cards in their order.</param>
    public void Take(string key, IEnumerable<ProgressiveOfferCardAssetModel> cards)
    {
        CardsData[key] = new(CanBuy: false, IsBought: true);
        OpenNext(cards);
    }

    /// <summary>Opens the first card, and each card after a taken one, if it isn't taken itself. Locks the others.</summary>
    public void OpenNext(IEnumerable<ProgressiveOfferCardAssetModel> cards)
    {
        bool isPreviousTaken = true;
        foreach (var card in cards.Where(card => !card.IsSpecial))
        {
            bool isTaken = IsTaken(card.Key);
            CardsData[card.Key] = new(CanBuy: isPreviousTaken && !isTaken, IsBought: isTaken);
            isPreviousTaken = isTaken;
        }
    }

    /// <summary>Finds a special card that the player has earned and not got yet. They earn it by taking the card before it.</summary>
    public ProgressiveOfferCardAssetModel? FindDueSpecialCard(List<ProgressiveOfferCardAssetModel> cards)
    {
        for (int i = 1; i < cards.Count; i++)
        {
            if (!cards[i].IsSpecial || IsTaken(cards[i].Key)) continue;
            bool isPreviousTaken = IsTaken(cards[i - 1].Key);
            if (isPreviousTaken) return cards[i];
        }
        return null;
    }
}

/// <summary>The state of one card. Free cards count as bought too.</summary>
public readonly record struct ProgressiveOfferPersistentCardData(bool CanBuy, bool IsBought);
