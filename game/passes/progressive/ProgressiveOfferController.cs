using Wemble.AdsAnalytics;
using Wemble.Inventory;
using Wemble.LiveOps;
using Wemble.Shop;

namespace Wemble.Passes;

/// <summary>Cards are taken in their order; the special one follows by itself, and completes the offer for good.</summary>
public sealed class ProgressiveOfferController(ProgressiveOfferContainer offer)
{
    // SAVE: the kind of its orders, and the names of what they keep.
    internal const string Seller = "progressive-offer", EarnsThePrize = "special";

    sealed record Ordered(string Offer, string Id, string Card);

    internal static readonly RewardSource Source = new(AnalyticsSourceSink.ItemTypeShop, AnalyticsSourceSink.ItemPartProgressiveOffer);

    List<ProgressiveOfferCardAssetModel> Chain => offer.AssetModel.CardModels;

    /// <summary>The first look at the cards opens the first of them.</summary>
    internal void OpenCards()
    {
        offer.Active.SeenPopup = true;
        offer.Active.OpenNext(Chain);
        offer.Save();
    }

    /// <param name="taken">With the rewards, which are owed by then.</param>
    public void Buy(string key, Action<Debt> taken)
    {
        if (offer.ActivationState != EventState.Active || !offer.Active.Card(key).CanBuy) return;
        var card = offer.PersistentDataModel.ActiveCardsData[key];
        if (card.IsFree)
        {
            Take(offer.Active, key);
            taken(Run.Current.Get<OwedRewards>().Owe(Source, card.RewardItems));
            return;
        }
        Checkout.Buy(OrderOf(card), sale => taken(sale.Debt), error =>
        {
            Run.Current.Note($"ProgressiveOffer: Purchase has been failed for card with key:{key} and sku:{card.Sku}.");
            Checkout.ShowFailure(error);
        });
    }

    internal PurchaseModel OrderOf(ProgressiveOfferCardDataModel card) => new(card.Sku, card.Price)
    {
        Goods = card.RewardItems, Source = Source, Origin = PurchaseOriginType.ProgressiveOffer,
        Seller = Seller, Data = StoredJson.Write(new Ordered(offer.Active.Key, offer.Active.ID, card.Key)), Circumstances = EarnsSpecial(card.Key) ? EarnsThePrize : "",
    };

    /// <summary>Its run may have ended meanwhile; the goods come in any case, and a newer run is touched only to bring the prize that was paid for.</summary>
    internal void Settle(Sale sale)
    {
        var order = StoredJson.Read<Ordered>(sale.Model.Data)!;
        Run.Current.Note($"ProgressiveOffer: Purchase has been successful for card with key:{order.Card} and sku:{sale.Model.ProductId}.");
        var played = offer.Active.Key == order.Offer ? offer.Active : offer.PersistentDataModel.History.GetValueOrDefault(order.Offer);
        // The chain comes only with the map; older orders don't say what they earn.
        bool earnsSpecial = sale.Model.Circumstances == EarnsThePrize || EarnsSpecial(order.Card);
        if (played != null && (played.ID == order.Id || earnsSpecial)) Take(played, order.Card);
        GameAnalytics.SendPurchaseItem(sale.Model.PriceInToman, sale.Model.ProductId, "Progressive", sale.IsFirst);
        AdjustPref.FirstPurchaseCoinSended = true;
    }

    bool EarnsSpecial(string key) => Chain.SkipWhile(card => card.Key != key).ElementAtOrDefault(1) is { IsSpecial: true };

    void Take(ProgressiveOfferPersistentData played, string key)
    {
        played.Take(key, Chain);
        // Without a special card nothing is left to reach.
        if (Chain.Count > 0 && !Chain.Exists(card => card.IsSpecial)) Complete(played);
        offer.Save();
    }

    /// <summary>The run whose special card is due; it may have ended since.</summary>
    internal ProgressiveOfferPersistentData? DueRun()
    {
        if (offer.Active.DueSpecial(Chain) != null) return offer.Active;
        foreach (var played in offer.PersistentDataModel.History.Values)
            if (played is { Completed: false } && played.DueSpecial(Chain) != null) return played;
        return null;
    }

    internal void HandleSpecialCard()
    {
        if (DueRun() is not { } played) return;
        var special = played.DueSpecial(Chain)!;
        played.Take(special.Key, Chain);
        if (Chain.TrueForAll(card => !card.IsSpecial || played.Card(card.Key).IsBought)) Complete(played);
        offer.Save();
        GardenPrize.Give(offer.AssetModel.EndTask);
    }

    void Complete(ProgressiveOfferPersistentData played)
    {
        played.Completed = true;
        if (played == offer.Active) offer.ArchiveActiveData();
    }
}
