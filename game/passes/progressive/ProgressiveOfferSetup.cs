using Wemble.Meta;
using Wemble.Shop;
using Wemble.Ui;
using static Wemble.Host.Parts;

namespace Wemble.Passes;

/// <summary>Registers the dialogs of the progressive offer, and adds its callbacks to the map and the shop.</summary>
static class ProgressiveOfferSetup
{
    const FeaturesType ThisFeature = FeaturesType.ProgressiveOffer;

    static ProgressiveOfferContainer Offer => Run.Current.Get<ProgressiveOfferContainer>();

    public static void Register(Run run)
    {
        run.Get<Templates>().Register<ProgressiveOfferActivePopup>(ProgressiveOfferActivePopup.Path);
        run.Get<Templates>().Register<ProgressiveOfferPreActivePopup>(ProgressiveOfferPreActivePopup.Path);
        run.Get<ShopSockets>().Sellers.Add(ThisFeature, new(ProgressiveOfferController.Seller, sale => Offer.Controller.Settle(sale)));
        run.Get<StartupTasks>().Register(ThisFeature, () => new ProgressiveTaskRunner(Offer));
        run.Get<MapSockets>().Built.Add(ThisFeature, AddToMap);
        run.Get<MapSockets>().EndIcons.Add(ThisFeature, () => MakeIcon(Offer));
        run.Get<CloudSockets>().Parts.Add(ThisFeature, marshals => marshals.Register(new ProgressiveOfferDataMarshal()));
        run.Get<DebugSockets>().Options.Add(ThisFeature, new ProgressiveOfferOptions(() => Offer));
    }

    static void AddToMap(SceneObject root)
    {
        var offer = Offer;
        offer.EnterMap();
        root.Add(new OfferClock(offer));
        root.Add(new StartupTaskRunRequester(ThisFeature));
        root.Add(new GardenPrize(isDue: offer.Controller.IsGardenPrizeDue, give: offer.Controller.GiveGardenPrizeIfDue));
    }

    /// <summary>Begins and ends the offer at its times while the map is open.</summary>
    sealed class OfferClock(ProgressiveOfferContainer offer) : Component
    {
        protected override void Frame() => offer.Tick();
    }

    /// <summary>Makes the offer's icon for the map. It is named after the offer's prize, a peacock for the garden.</summary>
    static MapIcon MakeIcon(ProgressiveOfferContainer offer) => Part("peacock", new MapIcon(() => offer.AssetModel.IconSprite, OpenDialog)
    {
        IsThere = () => offer.ActivationState != EventState.NotActive,
        UpperText = () => TimeUtil.GetTimeStringWithDayOrTime(offer.RemainingTimeToNextState),
    });

    static void OpenDialog()
    {
        bool isAnnounced = Offer.ActivationState == EventState.PreActive;
        if (isAnnounced) MainContainer.PopupManager.ShowDialog<BasePopup>(ProgressiveOfferPreActivePopup.Path);
        else ProgressiveOfferActivePopup.Open();
    }
}
