using System.ComponentModel;
using Wemble.Foundation;
using Wemble.Host;
using Wemble.Meta;
using Wemble.Shop;

namespace Wemble.Offers;

sealed class OffersOptions(Run run)
{
    const string Group = "Offers";

    [Category(Group)] public int BuyerTier { get => SODatabase.GetUserValue(); set => SODatabase.SetUserValueForced(value); }
    [Category(Group)] public bool StepsAreActive { get => MultipleStepSpecialOfferPref.IsActive; set => MultipleStepSpecialOfferPref.IsActive = value; }
    [Category(Group)] public bool StepsWereShown { get => MultipleStepSpecialOfferPref.IsShown; set => MultipleStepSpecialOfferPref.IsShown = value; }

    [Category(Group)] public void StartStarterPack() => Start(run.Get<StartingPackage>());
    [Category(Group)] public void StartSpecialOffer() => Start(run.Get<SpecialPackage>());
    [Category(Group)] public void ShowRegularOffers() => MainContainer.PopupManager.ShowDialog<OfferPanel>(OfferPanel.Path);
    [Category(Group)] public void ForgetBoughtSteps() => MultipleStepSpecialOfferPref.ClearAll();
    [Category(Group)] public void StartSubscription() => SubscriptionLogic.Activate();
    [Category(Group)] public void LogSubscriptionJson() => run.Note(SubscriptionLogic.Config.Json());

    static void Start(SpecialOffer offer)
    {
        if (MetaContainer.SpecialOfferController != null && offer.Activate() is { } deal) SOPopUp.Request(offer, deal);
    }
}
