using Wemble.AdsAnalytics;
using Wemble.Inventory;
using Wemble.LiveOps;
using Wemble.Shop;

namespace Wemble.Gifts;

/// <summary>Sells the piggy bank: describes the purchase, and handles its success and its failure.</summary>
static class PiggyBankSeller
{
    /// <summary>SAVE: stored orders contain this name, so that the right seller completes them.</summary>
    public const string Seller = "piggy-bank";

    /// <summary>Describes the purchase of the coins that are in the piggy bank.</summary>
    public static PurchaseModel Purchase(PiggyBankConfigModel step) => new(step.MarketSku, step.Price)
    {
        // The piggy bank may receive more coins before the player has paid. Settle adds them.
        Goods = [new(RewardType.Coin, PiggyBankPrefs.CoinCount)],
        Source = GiftReports.PiggyBankSource,
        Origin = PurchaseOriginType.PiggyBank,
        Seller = Seller,
        Data = StoredJson.Write(step),
        Page = PurchasePageName.MetaSpecialIcon,
    };

    /// <summary>Called when the player has paid.</summary>
    public static void Settle(Sale sale)
    {
        var step = StoredJson.Read<PiggyBankConfigModel>(sale.Model.Data)!;  // the size of the piggy bank that was sold
        AddCoinsReceivedDuringPayment(sale.OwedGoods);  // the piggy bank goes on filling until the payment is confirmed
        Run.Current.Get<PiggyBankLogic>().SetNewBuyForPiggyBank();  // empties the piggy bank
        SODatabase.NoteOfferBought(step.ItemNumber, step.Price);
        SaleReports.Paid(sale, step.AnalyticsType, step.AdjustKey, step.AdjustKeySecond);
        AdjustEvents.Purchase<PurchaseSuccessEvent>(AdjustDataFor(sale.Model), SinkAndSourceData.Of(sale.OwedGoods.Rewards));
        Run.Current.Note(SaleReports.SuccessLogLine);
    }

    /// <summary>The player can win more coins for the piggy bank until the payment is confirmed, and gets these too.</summary>
    static void AddCoinsReceivedDuringPayment(Debt boughtCoins)
    {
        int newCoins = PiggyBankPrefs.CoinCount - boughtCoins.AmountLeft(RewardType.Coin);
        if (newCoins > 0) boughtCoins.Add(RewardType.Coin, newCoins);
    }

    public static void ReportFailure(PurchaseModel model, PurchaseError error)
    {
        AdjustEvents.Purchase<PurchaseFailedEvent>(AdjustDataFor(model));
        if (error != PurchaseError.PurchaseFailed) return;
        AdjustAnalytics.SendPurchaseFail();
        SaleReports.NoteFailure(error);
    }

    static PurchaseAdjustData AdjustDataFor(PurchaseModel model) =>
        SaleReports.AdjustDataFor(model, PurchasePageSource.LiveOps, PurchasePageType.Button);
}
