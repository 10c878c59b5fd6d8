using Wemble.Meta;
using Wemble.Shop;

namespace Wemble.Events;

static class EndlessTreasureSetup
{
    const FeaturesType Me = FeaturesType.EndlessTreasure;

    public static void Register(Run run)
    {
        run.Get<Templates>().Register<EndlessTreasurePopup>(EndlessTreasurePopup.Path);
        run.Get<MapSockets>().Entered.Add(Me, () => EndlessTreasureLogic.Current.EnterMap());
        run.Get<MapSockets>().OfferIcons.Add(Me, () => Parts.Part("treasure", new EndlessTreasureIconInfo(EndlessTreasureLogic.Current)));
        run.Get<ShopSockets>().Sellers.Add(Me, new(TreasureTaking.Seller, TreasureTaking.Settle));
        run.Get<DebugSockets>().Options.Add(Me, new EndlessTreasureOptions());
    }
}
