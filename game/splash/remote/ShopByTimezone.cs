namespace Wemble.Splash;

public static class ShopByTimezone
{
    const int LastLevelWithoutShop = 4;

    /// <summary>
    /// Closes the shop in builds for the worldwide store, unless the player is in Iran's time zone (with or without summer time) and has
    /// won some levels.
    /// </summary>
    public static void CloseShopIfNotAllowed()
    {
        if (BuildInfo.GetDefault().marketType != MarketType.Google) return;
        var zone = Run.Current.Clock.LocalTimeZone;
        double offsetHours = zone.GetUtcOffset(Run.Current.Clock.Utc).TotalHours;

        bool hasIransName = zone.StandardName is "+0330" or "+0430";  // some systems name Iran's zone after its offset
        bool hasIransOffset = offsetHours is 3.5 or 4.5;
        bool isInIran = hasIransName || hasIransOffset;
        bool hasWonSomeLevels = MainContainer.MetaInventory.LastLevel > LastLevelWithoutShop;
        if (!isInIran || !hasWonSomeLevels) GameConfigRepository.SaveIsShopActive(false);
    }
}
