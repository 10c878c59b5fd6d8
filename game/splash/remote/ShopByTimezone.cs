namespace Wemble.Splash;

public static class ShopByTimezone
{
    const int LastLevelWithoutShop = 4;

    /// <summary>
    /// In builds for the worldwide store, the shop is for players in Iran, from level 5 on. This method closes the shop for all other
    /// players of these builds.
    /// </summary>
    public static void CloseShopIfNotAllowed()
    {
        if (BuildInfo.GetDefault().marketType != MarketType.Google) return;
        var zone = Run.Current.Clock.LocalTimeZone;
        double offsetHours = zone.GetUtcOffset(Run.Current.Clock.Utc).TotalHours;

        bool hasIransName = zone.StandardName is "+0330" or "+0430";  // some systems name Iran's zone after its offset
        bool hasIransOffset = offsetHours is 3.5 or 4.5;  // without and with summer time
        bool isInIran = hasIransName || hasIransOffset;
        bool hasWonSomeLevels = MainContainer.MetaInventory.LastLevel > LastLevelWithoutShop;
        if (!isInIran || !hasWonSomeLevels) GameConfigRepository.SaveIsShopActive(false);
    }
}
