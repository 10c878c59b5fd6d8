using Wemble.Inventory;
using Wemble.LiveOps;
using Wemble.Meta;
using Wemble.Shop;

namespace Wemble.Passes;

/// <summary>Three packs, taken in their order, bring the parcel van.</summary>
public static class ProgressiveOfferLogic
{
    // SAVE: the kind of its orders.
    internal const string Seller = "three-packs";

    const int LeastLevel = 16;

    static ProgressiveOfferModel Model => ProgressiveOfferModel.Current;

    /// <summary>All packs are taken, and the van is not given yet.</summary>
    internal static bool IsPrizeDue => ProgressiveOfferPrefData.CurrentStage == ProgressiveOfferPrefData.LastPack;

    /// <summary>Switched off, it leaves the model's dates to the starting offer.</summary>
    /// <returns>Its own window is for this player.</returns>
    internal static bool TakeOwnWindow()
    {
        var window = ProgressiveOfferServerConfig.Get();
        if (!window.isActive || MainContainer.MetaInventory.LastLevel < Math.Max(LeastLevel, window.minLevel)
            || !Run.Current.Get<TaskStates>().HasFinished(day: 2, task: 2)) return false;
        Model.SetEventConfigs(nameof(ProgressiveOffersName.Van), DateTimeOffset.FromUnixTimeSeconds(window.startTime), DateTimeOffset.FromUnixTimeSeconds(window.endTime));
        Model.SetEventPowerUpsConfigs();
        return true;
    }

    internal static PurchaseModel ToPurchase(ProgressiveOfferCardConfig card) => new(card.MarketSku, card.finalPrice)
    {
        Goods = card.Goods(), Source = ProgressiveOfferController.Source, Origin = PurchaseOriginType.ProgressiveOffer,
        Seller = Seller, Data = StoredJson.Write(card), Page = PurchasePageName.MetaSpecialIcon,
    };

    internal static Sale TakeFree(ProgressiveOfferCardConfig card)
    {
        var sale = new Sale(ToPurchase(card), Run.Current.Get<OwedRewards>().Owe(ProgressiveOfferController.Source, card.Goods()), !SODatabase.IsPlayerConverted());
        Settle(sale);
        return sale;
    }

    internal static void Settle(Sale sale)
    {
        var card = StoredJson.Read<ProgressiveOfferCardConfig>(sale.Model.Data)!;
        ProgressiveOfferPrefData.CurrentStage = Math.Max(ProgressiveOfferPrefData.CurrentStage, card.packageValue);
        SODatabase.NoteOfferBought(card.packageValue, card.finalPrice);
        OlderOfferReports.Taken(sale, card);
        Run.Current.Note("PO consume success: ");
    }

    internal static void GivePrize()
    {
        ProgressiveOfferPrefData.CurrentStage = ProgressiveOfferPrefData.Finished;
        GardenPrize.Give(Model.Scenes.TaskScenarios[1]);
    }
}
