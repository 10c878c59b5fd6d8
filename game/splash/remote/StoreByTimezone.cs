namespace Wemble.Splash;

/// <summary>Builds for the worldwide store sell only to players at home who have played a little.</summary>
public static class StoreByTimezone
{
    const int LastLevelWithoutShop = 4;

    public static void Apply()
    {
        if (BuildInfo.GetDefault().marketType != MarketType.Google) return;
        var (zone, now) = (Run.Current.Clock.LocalTimeZone, Run.Current.Clock.Utc);
        // Windows calls the zone by words, not by its offset.
        bool isHome = zone.StandardName is "+0330" or "+0430" || zone.GetUtcOffset(now).TotalHours is 3.5 or 4.5;
        if (!isHome || MainContainer.MetaInventory.LastLevel <= LastLevelWithoutShop) GameConfigRepository.SaveIsShopActive(false);
    }
}
