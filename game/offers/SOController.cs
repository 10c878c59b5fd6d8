using Wemble.Meta;
using Wemble.Shop;

namespace Wemble.Offers;

/// <summary>
/// Checks the offers whenever the map opens. It starts those whose conditions hold, ends those whose time is over, and shows the new ones
/// to the player.
/// </summary>
public sealed class SOController : Component
{
    const double PopupDelaySeconds = 1;

    StartingPackage Starter => Run.Get<StartingPackage>();
    SpecialPackage Special => Run.Get<SpecialPackage>();
    RegularPackage Regular => Run.Get<RegularPackage>();
    bool IsStarterOver => Starter.Rest();

    protected override void Created()
    {
        MetaContainer.SpecialOfferController = this;
        // There are no icons until CheckOffers has found out which offers are still active.
        Starter.DealOnMap = null;
        Special.DealOnMap = null;
        Regular.DealOnMap = null;
    }

    protected override void Started() => MultipleStepSpecialOfferLogic.CheckState();

    /// <summary>Call it once whenever the map opens.</summary>
    public void CheckOffers()
    {
        if (GameConfigRepository.IsShopActive) CheckInOrder();
        // The starter pack's greeting may have been requested days ago. If the pack is over, the greeting must not come any more.
        if (Starter.DealOnMap == null) MetaPopupWrapper.RemoveRequestedPopup($"{PopupName.SpecialOffer}");
    }

    void CheckInOrder()
    {
        MultipleStepSpecialOfferLogic.CheckState();  // starts this offer if it is time
        Starter.Init();
        ActivateIfDue(Starter);
        Special.Init();
        ActivateIfDue(Special);

        if (!IsStarterOver) return;  // the regular offers come after the starter pack
        Regular.Init();
        if (!SODatabase.SeenFirstTimeRegularOffer.IsSet) ActivateFirstRegular();
        else ActivateIfDue(Regular);
    }

    void ActivateIfDue(SpecialOffer offer)
    {
        bool canStartNow = offer.Check();
        if (canStartNow) Activate(offer);
    }

    /// <summary>The first regular offer starts right after the starter pack, without checking any conditions.</summary>
    void ActivateFirstRegular()
    {
        if (!Activate(Regular)) return;
        SODatabase.SeenFirstTimeRegularOffer.Set();
        // The repair in RegularPackage.Init is for first offers that an old version started. This one doesn't need it.
        SODatabase.RemovedFirstRegularOffer.Set();
    }

    /// <returns>False if there is nothing to offer.</returns>
    bool Activate(SpecialOffer offer)
    {
        var deal = offer.Activate();
        if (deal == null) return false;
        Begin(offer == Starter ? RequestGreeting() : OpenWhenMapIsFree(offer, deal));
        return true;
    }

    IEnumerator<Wait> RequestGreeting()
    {
        // The greetings wait for this request. Otherwise the starter pack could come only in a later visit to the map.
        using var greetingsLock = MetaContainer.MetaStateModel.PopupWrapperLockers.Hold(this);
        yield return Wait.Seconds(PopupDelaySeconds);
        MetaPopupWrapper.RequestToShowPopup(PopupName.SpecialOffer);
    }

    /// <summary>Opens the offer's dialog, but not during a story scene or a lesson.</summary>
    static IEnumerator<Wait> OpenWhenMapIsFree(SpecialOffer offer, Deal deal)
    {
        yield return Wait.Seconds(PopupDelaySeconds);
        var map = MetaContainer.MetaStateModel;
        yield return Wait.Until(() => map.IsCalm);
        yield return Wait.Frame;  // greetings with gifts open in this frame, before the offer
        SOPopUp.Request(offer, deal);

        // A purchase in an earlier dialog can remove all requests. The player then finds this offer by its icon.
        yield return Wait.Until(() => !MainContainer.PopupManager.IsAnyDialogActive());
        offer.ShowIcon(deal);
    }
}
