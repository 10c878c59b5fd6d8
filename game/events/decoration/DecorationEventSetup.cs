using Wemble.Level;
using Wemble.Meta;
using Wemble.Shop;

namespace Wemble.Events;

static class DecorationEventSetup
{
    const FeaturesType Me = FeaturesType.DecorationEvent, MyOffer = FeaturesType.DecorationEventSpecialOffer;

    static DecorationEventContainer Fair => DecorationEventContainer.Current;

    public static void Register(Run run)
    {
        var templates = run.Get<Templates>();
        templates.Register<DecorationEventMainPopup>(DecorationEventMainPopup.Path);
        templates.Register<DecorationEventInfoPopup>(DecorationEventInfoPopup.Path);
        templates.Register<DecorationEventProgressPopup>(DecorationEventProgressPopup.Path);
        templates.Register<DecorationEventSpecialOfferPopup>(DecorationEventSpecialOfferPopup.Path);
        run.Get<StartupTasks>().Register(Me, () => new DecorationEventStartupTaskRunner());
        var map = run.Get<MapSockets>();
        map.Built.Add(Me, root => root.Add(new StartupTaskRunRequester(Me)));
        map.Entered.Add(Me, () => Fair.Check());
        map.LeftIcons.Add(Me, FairParts.MapIcon);
        map.OfferIcons.Add(MyOffer, FairParts.OfferIcon);
        run.Get<ShopSockets>().Sellers.Add(MyOffer, new(DecorationEventSpecialOfferChecker.Seller, DecorationEventSpecialOfferChecker.Settle));
        run.Get<LevelScene>().Built += DecorationEventCoreTutorial.Join;
        run.Get<DebugSockets>().Options.Add(Me, new DecorationEventOptions());
    }
}
