using Wemble.Meta;
using Wemble.Shop;
using Wemble.Ui;
using static Wemble.Host.Parts;

namespace Wemble.Passes;

static class ProgressiveOfferSetup
{
    const FeaturesType Me = FeaturesType.ProgressiveOffer;

    static ProgressiveOfferContainer Offer => Run.Current.Get<ProgressiveOfferContainer>();

    public static void Register(Run run)
    {
        run.Get<Templates>().Register<ProgressiveOfferActivePopup>(ProgressiveOfferActivePopup.Path);
        run.Get<Templates>().Register<ProgressiveOfferPreActivePopup>(ProgressiveOfferPreActivePopup.Path);
        run.Get<ShopSockets>().Sellers.Add(Me, new(ProgressiveOfferController.Seller, sale => Offer.Controller.Settle(sale)));
        run.Get<StartupTasks>().Register(Me, () => new ProgressiveTaskRunner(Offer));
        run.Get<MapSockets>().Built.Add(Me, JoinMap);
        run.Get<MapSockets>().LeftIcons.Add(Me, () => MakeIcon(Offer));
        run.Get<CloudSockets>().Parts.Add(Me, marshals => marshals.Register(new ProgressiveOfferDataMarshal()));
        run.Get<DebugSockets>().Options.Add(Me, new ProgressiveOfferOptions(() => Offer));
    }

    static void JoinMap(SceneObject root)
    {
        var offer = Offer;
        offer.EnterMap();
        root.Add(new OfferClock(offer));
        root.Add(new StartupTaskRunRequester(Me));
        root.Add(new GardenPrize(() => offer.Controller.DueRun() != null, offer.Controller.HandleSpecialCard));
    }

    sealed class OfferClock(ProgressiveOfferContainer offer) : Component
    {
        protected override void Frame() => offer.Tick();
    }

    static MapIcon MakeIcon(ProgressiveOfferContainer offer) => Part("peacock", new MapIcon(() => offer.AssetModel.IconSprite, Open)
    {
        IsThere = () => offer.ActivationState != EventState.NotActive,
        Timer = () => TimeUtil.GetTimeStringWithDayOrTime(offer.RemainingTimeToNextState),
    });

    static void Open()
    {
        if (Offer.ActivationState == EventState.PreActive) MainContainer.PopupManager.ShowDialog<BasePopup>(ProgressiveOfferPreActivePopup.Path);
        else ProgressiveOfferActivePopup.Open();
    }
}
