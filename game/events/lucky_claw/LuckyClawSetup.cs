using Wemble.Meta;
using Wemble.Shop;
using static Wemble.Host.Parts;

namespace Wemble.Events;

static class LuckyClawSetup
{
    const FeaturesType ThisFeature = FeaturesType.LuckyClaw;

    static LuckyClawLogic Claw => Run.Current.Get<LuckyClawLogic>();

    /// <summary>Whether the shop shows the claw. The shop can also be opened in a level, but doesn't show the claw there.</summary>
    static bool IsInShop => Claw.IsActive && MetaContainer.MetaGameController != null;

    public static void Register(Run run)
    {
        run.Get<Templates>().Register<LuckyClawPopup>(LuckyClawPopup.Path);
        run.Get<Templates>().Register<LuckyClawInfoPopup>(LuckyClawInfoPopup.Path);
        run.Get<MapSockets>().Built.Add(ThisFeature, StartOnMap);
        run.Get<MapSockets>().EndIcons.Add(ThisFeature, MakeIcon);
        var shop = run.Get<ShopSockets>();
        shop.CoinCards.Add(ThisFeature, () => IsInShop ? Part("claw-card", new LuckyClawShopCard()) : null);
        shop.HasCoinCard.Add(ThisFeature, () => IsInShop);
        shop.Opened.Add(ThisFeature, () => LuckyClawPref.LastTimeShopOpened = run.Clock.Utc);
        shop.Sellers.Add(ThisFeature, new(LuckyClawLogic.Seller, sale => Claw.Settle(sale)));
        run.Get<DebugSockets>().Options.Add(ThisFeature, new LuckyClawOptions());
    }

    static void StartOnMap(SceneObject root)
    {
        Claw.Start();
        root.Add(new LateClawPrizes(Claw));
    }

    static MapIcon MakeIcon() => Part(name: "claw", new MapIcon("icon-claw", () => EventParts.RequestDialog(LuckyClawPopup.Path))
    {
        Face = () => Layers(Icon("icon-claw", MapIcon.Side), LuckyClawTag.Make(104).At(1, 0, 22, -10)),
        IsThere = () => Claw.IsActive,
        UpperText = LuckyClawShopCard.TimeLeft,
    });
}
