using System.ComponentModel;

namespace Wemble.Offers;

/// <summary>The options for offers in the developer's panel.</summary>
public sealed class OffersOptions(Run run)
{
    const string Packages = "Offers", Steps = "Special Offer Test", Card = "Subscription System";

    [Category(Packages), Option("Starts the starter pack and opens its dialog.", OptionPlace.Map, ClosesPanel = true)]
    public void StartStarterPack() => Start(run.Get<StartingPackage>());

    [Category(Packages), Option("Starts the special offer and opens its dialog.", OptionPlace.Map, ClosesPanel = true)]
    public void StartSpecialOffer() => Start(run.Get<SpecialPackage>());

    [Category(Packages), Option("Lets the starting offer of three packs appear again.")]
    public void ForgetTheVansVisit() => ProgressiveStartingOfferLogic.ClearData();

    [Category(Packages), Option("Lists the regular offers. Their goods are granted without a payment.", OptionPlace.Map,
        ClosesPanel = true)]
    public void DrawOffers() => MainContainer.PopupManager.ShowDialog<OfferPanel>(OfferPanel.Path);

    [Category(Steps), Option("Starts the offer in three steps for a week.", ClosesPanel = true)]
    public void Force_Acitve()
    {
        MultipleStepSpecialOfferPref.IsActive = true;
        MultipleStepSpecialOfferPref.IsShown = true;
        MultipleStepSpecialOfferPref.SetTimes(run.Clock.Now, run.Clock.Now.AddHours(168));
    }

    [Category(Steps), Option("Lets the player buy the three steps again.")]
    public void Clear_All_Data() => MultipleStepSpecialOfferPref.ClearAll();

    [Category(Steps), Option("Shows the steps for players who have never paid.")]
    public void Clear_Converted() => MultipleStepSpecialOfferPref.IsUserConverted = false;

    [Category(Steps), Option("Shows the steps for players who have paid.")]
    public void Set_Converted() => MultipleStepSpecialOfferPref.IsUserConverted = true;

    [Category(Card), Option("Starts the card of thirty days today, without a payment.")]
    public void StartSubscription() => SubscriptionLogic.Activate();

    [Category(Card), Option("Writes the card in the server's form.")]
    public void LogSubscriptionJson() => run.Note(SubscriptionLogic.Config.Json());

    [Category(Card), DisplayName("Log Status"), Option("Logs whether the card runs, and which of its days it is.")]
    public void SubscriptionSystem_LogStatus()
    {
        bool isCardRunning = SubscriptionLogic.CanBeClaim();
        string details = isCardRunning
            ? $"  Day {SubscriptionLogic.GetTodaysIndex() + 1}th\n  rewards: {SubscriptionLogic.CanGetDailyReward()}\n  \n"
                + $"    Start Date: {SubscriptionPref.StartDate}\n    Last Use Date: {SubscriptionPref.LastUseDate}\n"
            : $"  Start Level: {SubscriptionLogic.Config.startLevel}\n";
        run.Note($"Is Active: {isCardRunning}\n-----------\n{details}");
    }

    void Start(SpecialOffer offer)
    {
        if (offer.Activate() is { } deal) SOPopUp.Request(offer, deal);
        else run.Note("Warning: there is no such offer for this player.");
    }
}
