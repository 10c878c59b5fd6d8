using Wemble.Inventory;
using Wemble.LiveOps;
using Wemble.Meta;
using Wemble.Shop;

namespace Wemble.Passes;

/// <summary>
/// Sells three packs, which the player must take in their order. After the third one, the parcel van comes into the garden.
/// </summary>
public static class ProgressiveOfferLogic
{
    // SAVE: stored orders contain this name.
    internal const string Seller = "three-packs";

    const int LowestLevel = 16;

    static ProgressiveOfferModel Model => ProgressiveOfferModel.Current;

    /// <summary>Whether the player has taken all packs and hasn't got the van yet.</summary>
    internal static bool IsPrizeDue => ProgressiveOfferPrefData.CurrentStage == ProgressiveOfferPrefData.AllPacksTaken;

    /// <summary>Sets the dates of the sale and chooses the packs.</summary>
    /// <returns>False if the sale is switched off, or if the player hasn't come far enough in the game.</returns>
    internal static bool TryToPrepareSale()
    {
        var config = ProgressiveOfferServerConfig.Get();
        if (!config.isActive) return false;
        if (MainContainer.MetaInventory.LastLevel < Math.Max(LowestLevel, config.minLevel)) return false;
        if (!Run.Current.Get<TaskStates>().HasFinished(day: 2, task: 2)) return false;

        var start = DateTimeOffset.FromUnixTimeSeconds(config.startTime);
        var end = DateTimeOffset.FromUnixTimeSeconds(config.endTime);
        Model.SetEventConfigs(name: nameof(ProgressiveOffersName.Van), start, end);
        Model.SetEventPowerUpsConfigs();  // chooses the packs
        return true;
    }

    internal static PurchaseModel OrderOf(ProgressiveOfferCardConfig pack) => new(pack.MarketSku, pack.finalPrice)
    {
        Goods = pack.Goods(),
        Origin = PurchaseOriginType.ProgressiveOffer,
        Seller = Seller,
        Data = StoredJson.Write(pack),
        Page = PurchasePageName.MetaSpecialIcon,
    };

    /// <summary>Gives a free pack. It is recorded like a purchase, but without a payment.</summary>
    internal static Sale TakeFree(ProgressiveOfferCardConfig pack)
    {
        var order = OrderOf(pack);
        var debt = Run.Current.Get<OwedRewards>().Owe(source: null, pack.Goods());
        bool hasEverPaid = SODatabase.IsPlayerConverted();
        var sale = new Sale(order, debt, IsFirst: !hasEverPaid);  // IsFirst only matters for the reports
        Settle(sale);
        return sale;
    }

    /// <summary>Called when a pack is paid, or taken for free. Stores that the player has taken it.</summary>
    internal static void Settle(Sale sale)
    {
        var pack = StoredJson.Read<ProgressiveOfferCardConfig>(sale.Model.Data)!;
        int packNumber = pack.packageValue;

        // CurrentStage is the number of the last pack that the player has taken. A late payment for an earlier pack doesn't lower it.
        ProgressiveOfferPrefData.CurrentStage = Math.Max(ProgressiveOfferPrefData.CurrentStage, packNumber);
        SODatabase.NoteOfferBought(packNumber, pack.finalPrice);  // the next special offers depend on what the player has bought
        OlderOfferReports.ReportTaken(sale, pack);
        Run.Current.Note("PO " + SaleReports.SuccessLogLine);
    }

    /// <summary>Plays the scene that puts the van into the garden.</summary>
    internal static void GivePrize()
    {
        ProgressiveOfferPrefData.CurrentStage = ProgressiveOfferPrefData.Finished;
        GardenPrize.Give(Model.Scenes.TaskScenarios[1]);  // the first scene only announces the van
    }
}
