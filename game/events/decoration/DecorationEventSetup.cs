using Wemble.Level;
using Wemble.Meta;
using Wemble.Shop;

namespace Wemble.Events;

/// <summary>Registers the dialogs of the decoration event (the fair), and adds its callbacks to the map, the levels and the shop.</summary>
static class DecorationEventSetup
{
    const FeaturesType ThisFeature = FeaturesType.DecorationEvent, SpecialOffer = FeaturesType.DecorationEventSpecialOffer;

    static DecorationEventContainer Fair => DecorationEventContainer.Current;

    public static void Register(Run run)
    {
        var templates = run.Get<Templates>();
        templates.Register<DecorationEventMainPopup>(DecorationEventMainPopup.Path);
        templates.Register<DecorationEventInfoPopup>(DecorationEventInfoPopup.Path);
        templates.Register<DecorationEventProgressPopup>(DecorationEventProgressPopup.Path);
        templates.Register<DecorationEventSpecialOfferPopup>(DecorationEventSpecialOfferPopup.Path);

        // The decoration event (the fair) opens with a scene.
        run.Get<StartupTasks>().Register(ThisFeature, () => new DecorationEventStartupTaskRunner());
        var map = run.Get<MapSockets>();
        map.Built.Add(ThisFeature, root => root.Add(new StartupTaskRunRequester(ThisFeature)));

        map.Entered.Add(ThisFeature, () => Fair.OpenOrClose());
        map.EndIcons.Add(ThisFeature, FairParts.MapIcon);
        map.StartIcons.Add(SpecialOffer, FairParts.OfferIcon);
        run.Get<ShopSockets>().Sellers.Add(SpecialOffer,
            new(DecorationEventSpecialOfferChecker.Seller, DecorationEventSpecialOfferChecker.Settle));
        run.Get<LevelScene>().Built += DecorationEventCoreTutorial.ConnectToLevel;
        run.Get<DebugSockets>().Options.Add(ThisFeature, new DecorationEventOptions());
    }
}
