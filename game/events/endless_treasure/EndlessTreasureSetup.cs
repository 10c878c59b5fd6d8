using Wemble.Meta;
using Wemble.Shop;

namespace Wemble.Events;

/// <summary>Connects the endless treasure to the map and the shop.</summary>
static class EndlessTreasureSetup
{
    const FeaturesType ThisFeature = FeaturesType.EndlessTreasure;

    public static void Register(Run run)
    {
        run.Get<Templates>().Register<EndlessTreasurePopup>(EndlessTreasurePopup.Path);
        run.Get<MapSockets>().Entered.Add(ThisFeature, () => EndlessTreasureLogic.Current.EnterMap());
        run.Get<MapSockets>().StartIcons.Add(ThisFeature, MakeIcon);
        run.Get<ShopSockets>().Sellers.Add(ThisFeature, new(TreasureTaking.Seller, TreasureTaking.Settle));
        run.Get<DebugSockets>().Options.Add(ThisFeature, new EndlessTreasureOptions());
    }

    static MapIcon MakeIcon() => Parts.Part("treasure", new EndlessTreasureIconInfo(EndlessTreasureLogic.Current));
}
