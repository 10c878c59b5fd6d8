using Wemble.Meta;
using Wemble.Shop;
using static Wemble.Host.Parts;

namespace Wemble.Events;

static class LuckyClawSetup
{
    const FeaturesType Me = FeaturesType.LuckyClaw;

    static LuckyClawLogic Claw => Run.Current.Get<LuckyClawLogic>();

    /// <summary>The shop also opens in levels.</summary>
    static bool IsInShop => Claw.IsActive && MetaContainer.MetaGameController != null;

    public static void Register(Run run)
    {
        run.Get<Templates>().Register<LuckyClawPopup>(LuckyClawPopup.Path);
        run.Get<Templates>().Register<LuckyClawInfoPopup>(LuckyClawInfoPopup.Path);
        run.Get<MapSockets>().Built.Add(Me, StartOnMap);
        run.Get<MapSockets>().LeftIcons.Add(Me, MakeIcon);
        var shop = run.Get<ShopSockets>();
        shop.CoinCards.Add(Me, () => IsInShop ? Part("claw-card", new LuckyClawShopCard()) : null);
        shop.HasCoinCard.Add(Me, () => IsInShop);
        shop.Opened.Add(Me, () => LuckyClawPref.LastTimeShopOpened = run.Clock.Utc);
        shop.Sellers.Add(Me, new(LuckyClawLogic.Seller, sale => Claw.Settle(sale)));
        run.Get<DebugSockets>().Options.Add(Me, new LuckyClawOptions());
    }

    static void StartOnMap(SceneObject root)
    {
        Claw.Start();
        root.Add(new LateClawPrizes(Claw));
    }

    static MapIcon MakeIcon() => Part("claw", new MapIcon("icon-claw", () => EventParts.Request(LuckyClawPopup.Path))
    {
        Face = () => Layers(Icon("icon-claw", MapIcon.Side), LuckyClawTag.Make(104).At(1, 0, 22, -10)),
        IsThere = () => Claw.IsActive,
        Timer = LuckyClawShopCard.TimeLeft,
    });
}
