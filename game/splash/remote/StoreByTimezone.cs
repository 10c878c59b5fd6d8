using Wemble.Foundation;
using Wemble.Host;

namespace Wemble.Splash;

/// <summary>Builds for the worldwide store sell only to players at home who have played a little.</summary>
public static class StoreByTimezone
{
    const int LastLevelWithoutShop = 4;

    public static void Apply()
    {
        if (BuildInfo.GetDefault().marketType != MarketType.Google) return;
        bool isHome = Run.Current.Clock.LocalTimeZone.StandardName is "+0330" or "+0430";
        if (!isHome || MainContainer.MetaInventory.LastLevel <= LastLevelWithoutShop) GameConfigRepository.SaveIsShopActive(false);
    }
}
