using System.Text.Json.Serialization;
using Wemble.AdsAnalytics;
using Wemble.Inventory;
using Wemble.LiveOps;
using Wemble.Shop;

namespace Wemble.Passes;

/// <summary>
/// Sells the cards of the progressive offer, which the player takes in their order. A special card isn't sold: it shows the prize for the
/// garden, a peacock, which the player earns by taking the card before it. When all special cards are earned, the offer never comes again.
/// </summary>
public sealed class ProgressiveOfferController(ProgressiveOfferContainer offer)
{
    // SAVE: stored orders contain these words: the seller's name, and a mark if the ordered card earns the prize for the garden.
    internal const string Seller = "progressive-offer", GardenPrizeMark = "special";

    static readonly RewardSource source = new(AnalyticsSourceSink.ItemTypeShop, AnalyticsSourceSink.ItemPartProgressiveOffer);

    /// <summary>All cards in their order.</summary>
    List<ProgressiveOfferCardAssetModel> Cards => offer.AssetModel.CardModels;

    /// <summary>Called when the dialog with the cards opens. The first time, this unlocks the first card.</summary>
    internal void OpenCards()
    {
        offer.StoredOffer.SeenPopup = true;
        offer.StoredOffer.OpenNext(Cards);
        offer.Save();
    }

    /// <summary>Takes a free card at once, or starts the purchase of a paid one.</summary>
    /// <param name="onTaken">Called with the card's rewards.</param>
    public void Buy(string key, Action<Debt> onTaken)
    {
        if (offer.ActivationState != EventState.Active || !offer.StoredOffer.CanTake(key)) return;
        var card = offer.PersistentDataModel.ActiveCardsData[key];
        if (card.IsFree)
        {
            Take(offer.StoredOffer, key);
            onTaken(Run.Current.Get<OwedRewards>().Owe(source, card.RewardItems));
            return;
        }

        // Once the player has paid, the shop calls Settle, which marks the card as taken.
        Checkout.Buy(OrderOf(card), sale => onTaken(sale.OwedGoods), error =>
        {
            Run.Current.Note($"ProgressiveOffer: Purchase has been failed for card with key:{key} and sku:{card.Sku}.");
            Checkout.ShowFailure(error);
        });
    }

    /// <summary>Which card an order is for. SAVE: stored data contains the names "Offer", "Id" and "Card".</summary>
    /// <param name="Offer">The offer's key, the same each week.</param>
    /// <param name="WeekId">The offer's ID, different each week.</param>
    sealed record OrderedCard(string Offer, [property: JsonPropertyName("Id")] string WeekId, string Card);

    /// <summary>The order for a paid card.</summary>
    internal PurchaseModel OrderOf(ProgressiveOfferCardDataModel card) => new(card.Sku, card.Price)
    {
        Goods = card.RewardItems,
        Source = source,
        Origin = PurchaseOriginType.ProgressiveOffer,
        Seller = Seller,
        Data = StoredJson.Write(new OrderedCard(offer.StoredOffer.Key, offer.StoredOffer.ID, card.Key)),

        // The order itself tells whether the card earns the prize, because the list of cards may not be loaded when the player has paid.
        Circumstances = EarnsGardenPrize(card.Key) ? GardenPrizeMark : "",
    };

    /// <summary>Called when a card is paid and its rewards are on their way. Marks it as taken, which opens the next card.</summary>
    internal void Settle(Sale sale)
    {
        var order = StoredJson.Read<OrderedCard>(sale.Model.Data)!;
        Run.Current.Note($"ProgressiveOffer: Purchase has been successful for card with key:{order.Card} and sku:{sale.Model.ProductId}.");

        // The player begins the offer again each week, so a card from an earlier week isn't marked as taken. But if the card earns the
        // prize for the garden, the player still gets this prize.
        var progress = FindProgress(order.Offer);
        bool isFromSameWeek = progress != null && progress.ID == order.WeekId;
        if (isFromSameWeek) Take(progress!, order.Card);
        else if (EarnsGardenPrize(sale.Model, order.Card)) MarkGardenPrizeAsEarned(order);

        GameAnalytics.SendPurchaseItem(sale.Model.PriceInToman, sale.Model.ProductId, "Progressive", sale.IsFirst);
        AdjustPref.FirstPurchaseCoinSended = true;  // stores that the player has bought something
    }

    /// <summary>
    /// Marks the ordered card as taken, so that the player gets the prize for the garden. The player gets the prize no matter in which
    /// week's progress the card is marked, so the latest progress is used.
    /// </summary>
    void MarkGardenPrizeAsEarned(OrderedCard order)
    {
        var latestProgress = FindProgress(order.Offer) ?? AddToHistory(order);
        Take(latestProgress, order.Card);
    }

    /// <summary>Finds the player's latest progress in an offer.</summary>
    ProgressiveOfferPersistentData? FindProgress(string offerKey)
    {
        bool isActive = offer.StoredOffer.Key == offerKey;
        return isActive ? offer.StoredOffer : offer.PersistentDataModel.History.GetValueOrDefault(offerKey);
    }

    /// <summary>
    /// Called if the ordered card's offer isn't stored, for example because the player has signed in since the order. Adds the offer to the
    /// history, so that the player still gets the prize for the garden.
    /// </summary>
    ProgressiveOfferPersistentData AddToHistory(OrderedCard order)
    {
        var progress = new ProgressiveOfferPersistentData { Key = order.Offer, ID = order.WeekId };
        offer.PersistentDataModel.History[order.Offer] = progress;
        return progress;
    }

    /// <summary>
    /// Whether the ordered card earns the prize for the garden. Its order then has a mark. Orders from older versions of the game have no
    /// mark, so their cards are looked up.
    /// </summary>
    bool EarnsGardenPrize(PurchaseModel order, string key) => order.Circumstances == GardenPrizeMark || EarnsGardenPrize(key);

    /// <summary>Whether the player earns the prize for the garden by taking this card. The next card is then the special one.</summary>
    bool EarnsGardenPrize(string key)
    {
        var next = Cards.SkipWhile(card => card.Key != key).ElementAtOrDefault(1);
        return next is { IsSpecial: true };
    }

    /// <summary>
    /// Marks a card as taken. If the next card is a special one, <see cref="GiveGardenPrizeIfDue"/> later gives the player the prize of the
    /// special card. The last prize completes the offer.
    /// </summary>
    void Take(ProgressiveOfferPersistentData progress, string key)
    {
        progress.Take(key, Cards);

        // An offer is complete when the player has all its special cards, even if other cards are left. So an offer without special cards
        // is complete as soon as the player has taken one card.
        bool hasNoSpecialCard = Cards.Count > 0 && !Cards.Exists(card => card.IsSpecial);
        if (hasNoSpecialCard) Complete(progress);
        offer.Save();
    }

    internal bool IsGardenPrizeDue() => FindProgressWithDuePrize() != null;

    /// <summary>Finds the offer, the current or a past one, in which the player has earned the prize and not got it yet.</summary>
    ProgressiveOfferPersistentData? FindProgressWithDuePrize()
    {
        if (offer.StoredOffer.FindDueSpecialCard(Cards) != null) return offer.StoredOffer;
        foreach (var progress in offer.PersistentDataModel.History.Values)
            if (progress is { Completed: false } && progress.FindDueSpecialCard(Cards) != null) return progress;
        return null;
    }

    /// <summary>If a prize is due, gives it and marks its special card as taken.</summary>
    internal void GiveGardenPrizeIfDue()
    {
        var progress = FindProgressWithDuePrize();
        if (progress == null) return;
        var special = progress.FindDueSpecialCard(Cards)!;
        progress.Take(special.Key, Cards);
        bool areAllSpecialsTaken = Cards.TrueForAll(card => !card.IsSpecial || progress.IsTaken(card.Key));
        if (areAllSpecialsTaken) Complete(progress);
        offer.Save();
        GardenPrize.Give(sceneId: offer.AssetModel.EndTask);  // this scene of the story puts the prize into the garden
    }

    void Complete(ProgressiveOfferPersistentData progress)
    {
        progress.Completed = true;
        bool isActive = progress.Key == offer.StoredOffer.Key;
        if (isActive) offer.ArchiveActiveData(finalProgress: progress);
    }
}
