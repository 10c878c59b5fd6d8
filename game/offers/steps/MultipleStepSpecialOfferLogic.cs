using Wemble.Shop;
using Wemble.Ui;
using static Wemble.Offers.MultipleStepSpecialOfferPref;

namespace Wemble.Offers;

/// <summary>Three packages for one season, each bought once. A campaign starts once, and ends with its window or its third step.</summary>
public static class MultipleStepSpecialOfferLogic
{
    public const string Seller = "offer-step";  // SAVE: the kind of its orders

    static Clock Clock => Run.Current.Clock;

    public static SOModel[] Steps => IsUserConverted ? MultipleStepCampaign.Current.ConvertedModels : MultipleStepCampaign.Current.NonConvertedModels;

    public static void CheckState()
    {
        var campaign = MultipleStepCampaign.Current;
        if (!GameConfigRepository.IsShopActive) IsActive = false;
        else
        {
            if (Campaign != campaign.Name && campaign.IsOpen && MainContainer.MetaInventory.LastLevel >= campaign.FirstLevel) Start(campaign);
            IsActive = ActiveTime <= Clock.Utc && Clock.Utc <= FinishedTime;
        }
        if (IsActive) CheckBuyPurchase();
    }

    static void Start(MultipleStepCampaign campaign)
    {
        ForgetSteps();
        (Campaign, IsShown) = (campaign.Name, true);
        SetWindow(LocalTime.At(campaign.Begins), LocalTime.At(campaign.Ends));
    }

    public static string TimeLeft()
    {
        var left = TimeUtil.TimeLeftUntil(FinishedTime);
        return left.Days > 0 ? PersianUtil.ToLocalizeNumbers(TimeUtil.GetTimeStringWithDayOrTime(left)) : TimeUtil.ConvertToTextFormat(left);
    }

    public static PurchaseModel PurchaseOf(SOModel step) =>
        SpecialOfferPurchaseManager.PurchaseOf(step, AnalyticsSourceSink.ItemPartEvent) with { Seller = Seller, Data = StoredJson.Write(step), Circumstances = Campaign };

    internal static void Settle(Sale sale)
    {
        var step = StoredJson.Read<SOModel>(sale.Model.Data)!;
        SpecialOfferPurchaseManager.Record(step);
        Take(sale, step);
        OfferReports.Succeeded(step, step.price);
    }

    public static Sale TakeForFree(SOModel step)
    {
        var sale = SpecialOfferPurchaseManager.WithoutPayment(PurchaseOf(step));
        Take(sale, step);
        return sale;
    }

    static void Take(Sale sale, SOModel step)
    {
        // Paid for in an earlier campaign: this one's step can still be bought.
        if (sale.Model.Circumstances == Campaign) SetIsPurchased(step.marketSku);
        CheckBuyPurchase();
        if (step.finalPrice > 0) SpecialOfferPurchaseManager.NoteBuyer(step);
        OfferReports.StepTaken(sale, step);
    }

    public static void CheckBuyPurchase()
    {
        if (Array.TrueForAll(Steps, step => IsPurchased(step.marketSku))) IsActive = false;
    }
}
