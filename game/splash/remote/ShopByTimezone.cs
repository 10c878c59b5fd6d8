namespace Wemble.Splash;

public static class ShopByTimezone
{
    const int LastLevelWithoutShop = 4;

    /// <summary>
    /// In builds for the worldwide store, the shop is only open to players in Iran's time zone (with or without summer time) who have won
    /// some levels. Closes it for all others.
    /// </summary>
    public static void CloseShopIfNotAllowed()
    {
        if (BuildInfo.GetDefault().marketType != MarketType.Google) return;
        var zone = Run.Current.Clock.LocalTimeZone;
        double offsetHours = zone.GetUtcOffset(Run.Current.Clock.Utc).TotalHours;

        bool hasIransName = zone.StandardName is "+0330" or "+0430";
        bool hasIransOffset = offsetHours is 3.5 or 4.5;
        bool isInIran = hasIransName || hasIransOffset;
        bool hasWonSomeLevels = MainContainer.MetaInventory.LastLevel > LastLevelWithoutShop;
        if (!isInIran || !hasWonSomeLevels) GameConfigRepository.SaveIsShopActive(false);
    }
}
