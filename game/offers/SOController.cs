using Wemble.Meta;
using Wemble.Shop;

namespace Wemble.Offers;

/// <summary>Looks after the offers once in each entry of the map, and brings those that start before the player.</summary>
public sealed class SOController : Component
{
    const double PopupAfter = 1;

    StartingPackage Starter => Run.Get<StartingPackage>();
    SpecialPackage Special => Run.Get<SpecialPackage>();
    RegularPackage Regular => Run.Get<RegularPackage>();

    protected override void Created()
    {
        MetaContainer.SpecialOfferController = this;
        Starter.OnMap = Special.OnMap = Regular.OnMap = null;
    }

    protected override void Started() => MultipleStepSpecialOfferLogic.CheckState();

    public void CheckOffers()
    {
        if (GameConfigRepository.IsShopActive) CheckInOrder();
        // A greeting may have waited for days.
        if (Starter.OnMap == null) MetaPopupWrapper.RemoveRequestedPopup($"{PopupName.SpecialOffer}");
    }

    void CheckInOrder()
    {
        MultipleStepSpecialOfferLogic.CheckState();
        Starter.Init();
        if (Starter.Check()) Activate(Starter);
        Special.Init();
        if (Special.Check()) Activate(Special);
        if (!Starter.Rest()) return;
        Regular.Init();
        if (!SODatabase.SeenFirstTimeRegularOffer.IsSet) ActivateFirstRegular();
        else if (Regular.Check()) Activate(Regular);
    }

    /// <summary>It follows the starter pack at once, unchecked.</summary>
    void ActivateFirstRegular()
    {
        if (!Activate(Regular)) return;
        SODatabase.SeenFirstTimeRegularOffer.Set();
        SODatabase.RemovedLockedOffer.Set();
    }

    bool Activate(SpecialOffer offer)
    {
        if (offer.Activate() is not { } deal) return false;
        Begin(offer == Starter ? Greet() : Present(offer, deal));
        return true;
    }

    IEnumerator<Wait> Greet()
    {
        using var greetingsWait = MetaContainer.MetaStateModel.PopupWrapperLockers.Hold(this);
        yield return Wait.Seconds(PopupAfter);
        MetaPopupWrapper.RequestToShowPopup(PopupName.SpecialOffer);
    }

    static IEnumerator<Wait> Present(SpecialOffer offer, Deal deal)
    {
        yield return Wait.Seconds(PopupAfter);
        // Not into a scene or a lesson.
        var map = MetaContainer.MetaStateModel;
        yield return Wait.Until(() => map.IsCalm);
        yield return Wait.Frame;  // Gifts first: the greeting takes its turn in the frame before.
        SOPopUp.Request(offer, deal);
    }
}
