using System.ComponentModel;
using Wemble.Foundation;
using Wemble.Host;
using Wemble.Meta;
using Wemble.Shop;

namespace Wemble.Offers;

public sealed class OffersOptions(Run run)
{
    const string Packages = "Offers", Steps = "Special Offer Test", Card = "Subscription System";

    [Category(Packages)] public int BuyerTier { get => SODatabase.GetUserValue(); set => SODatabase.SetUserValueForced(value); }

    [Category(Packages)] public void StartStarterPack() => Start(run.Get<StartingPackage>());
    [Category(Packages)] public void StartSpecialOffer() => Start(run.Get<SpecialPackage>());
    [Category(Packages)] public void ForgetTheVansVisit() => ProgressiveStartingOfferLogic.ClearData();

    [Category(Packages), Description("Lists the regular offers; their goods are given without a payment.")]
    public void DrawOffers() => MainContainer.PopupManager.ShowDialog<OfferPanel>(OfferPanel.Path);

    [Category(Steps), Description("The three steps run for a week from now.")]
    public void Force_Acitve()
    {
        (MultipleStepSpecialOfferPref.IsActive, MultipleStepSpecialOfferPref.IsShown) = (true, true);
        MultipleStepSpecialOfferPref.SetWindow(run.Clock.Now, run.Clock.Now.AddDays(7));
    }

    [Category(Steps)] public void Clear_All_Data() => MultipleStepSpecialOfferPref.ClearAll();
    [Category(Steps)] public void Clear_Converted() => MultipleStepSpecialOfferPref.IsUserConverted = false;
    [Category(Steps)] public void Set_Converted() => MultipleStepSpecialOfferPref.IsUserConverted = true;

    [Category(Card)] public void StartSubscription() => SubscriptionLogic.Activate();
    [Category(Card)] public void LogSubscriptionJson() => run.Note(SubscriptionLogic.Config.Json());

    [Category(Card), DisplayName("Log Status")]
    public void SubscriptionSystem_LogStatus() => run.Note($"Is Active: {SubscriptionLogic.CanBeClaim()}\n-----------\n" + (SubscriptionLogic.CanBeClaim()
        ? $"  Day {SubscriptionLogic.GetTodaysIndex() + 1}th\n  rewards: {SubscriptionLogic.CanGetDailyReward()}\n  \n"
            + $"    Start Date: {SubscriptionPref.StartDate}\n    Last Use Date: {SubscriptionPref.LastUseDate}\n"
        : $"  Start Level: {SubscriptionLogic.Config.startLevel}\n"));

    static void Start(SpecialOffer offer)
    {
        if (MetaContainer.SpecialOfferController != null && offer.Activate() is { } deal) SOPopUp.Request(offer, deal);
    }
}
