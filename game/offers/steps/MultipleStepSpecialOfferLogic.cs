using Wemble.Shop;
using static Wemble.Offers.MultipleStepSpecialOfferPref;

namespace Wemble.Offers;

/// <summary>
/// The offer in three steps. Each step is a package that can be bought once, in any order, during the days of a campaign. A campaign starts
/// only once. It ends when its time is over, or when all three steps are sold.
/// </summary>
public static class MultipleStepSpecialOfferLogic
{
    // SAVE: don't change this name, because stored orders contain it.
    public const string Seller = "offer-step";

    static Clock Clock => Run.Current.Clock;

    /// <summary>The three packages. Players who had paid before the campaign get other ones than those who hadn't.</summary>
    public static SOModel[] Steps =>
        IsUserConverted ? MultipleStepCampaign.Current.ConvertedModels : MultipleStepCampaign.Current.NonConvertedModels;

    /// <summary>Starts a new campaign if it is time for it, and stores whether a campaign is active.</summary>
    public static void CheckState()
    {
        var campaign = MultipleStepCampaign.Current;
        if (!GameConfigRepository.IsShopActive)
        {
            IsActive = false;
            return;
        }
        bool wasStarted = LastCampaignName == campaign.Name;
        if (!wasStarted && campaign.IsOpen && MainContainer.MetaInventory.LastLevel >= campaign.FirstLevel) Start(campaign);
        IsActive = ActiveTime <= Clock.Utc && Clock.Utc <= FinishedTime;
        if (IsActive) EndIfAllSold();
    }

    static void Start(MultipleStepCampaign campaign)
    {
        PrepareNewCampaign();
        LastCampaignName = campaign.Name;
        IsShown = true;
        SetTimes(LocalTime.At(campaign.Begins), LocalTime.At(campaign.Ends));
    }

    public static string TimeLeft()
    {
        var left = TimeUtil.TimeLeftUntil(FinishedTime);
        return left.Days > 0 ? $"{left.Days} {PlainTerms.TimerDay}" : TimeUtil.ConvertToTextFormat(left);
    }

    public static PurchaseModel PurchaseOf(SOModel step) =>
        SpecialOfferPurchaseManager.PurchaseOf(step, AnalyticsSourceSink.ItemPartEvent) with
        {
            Seller = Seller,
            Data = StoredJson.Write(step),
            Circumstances = LastCampaignName,
        };

    internal static void Settle(Sale sale)
    {
        var step = StoredJson.Read<SOModel>(sale.Model.Data)!;
        SpecialOfferPurchaseManager.AddToPurchaseHistory(step);
        CompleteStep(sale, step);
        OfferReports.ReportSuccess(step, step.price);
    }

    public static Sale TakeForFree(SOModel step)
    {
        var sale = SpecialOfferPurchaseManager.CreateFreeSale(PurchaseOf(step));
        CompleteStep(sale, step);
        return sale;
    }

    static void CompleteStep(Sale sale, SOModel step)
    {
        // An order from an earlier campaign may be settled only now. Then the package of the current campaign can still be bought.
        if (sale.Model.Circumstances == LastCampaignName) SetIsPurchased(step.marketSku);
        EndIfAllSold();
        if (step.finalPrice > 0) SpecialOfferPurchaseManager.UpdateBuyerData(step);
        OfferReports.StepTaken(sale, step);
    }

    /// <summary>Ends the offer if all three packages are sold.</summary>
    public static void EndIfAllSold()
    {
        if (Array.TrueForAll(Steps, step => IsPurchased(step.marketSku))) IsActive = false;
    }
}
