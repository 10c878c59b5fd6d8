using Wemble.Online;
using Wemble.Ui;

namespace Wemble.AdsAnalytics;

static class AdjustUtilities
{
    /// <summary>Reported in place of a task's id if the player has finished all story tasks of the day.</summary>
    const int NoOpenTask = 10000;

    /// <summary>Creates an event's data with the parameters about the player's state. The caller adds all others.</summary>
    public static AdjustEventData CreateDataAboutPlayer()
    {
        var stock = MainContainer.MetaInventory;
        return new()
        {
            PlayerLevel = stock.LastLevel,
            StateLevel = FindStateOfUser(),
            CurrencyCoin = stock.CurrentCoin,
            CurrencyStar = stock.CurrentStar,
            CurrencyHeart = GetHeartCount(),
            CohortVersion = ABTestRepository.GetCohort(),
            ServerVersion = FindServerVersion(),
            MarketId = GetMarketId(),
            MWUserName = JwtPrefs.SigninInfo.LoadUsername(),
            NakamaUserName = TournamentPref.Username,
        };
    }

    /// <param name="lost">Hearts that the player has lost, but that are still in the stock. Reports give them as a negative number.</param>
    /// <returns>The player's hearts, or -1 while they are infinite.</returns>
    public static int GetHeartCount(int lost = 0)
    {
        var stock = MainContainer.MetaInventory;
        return stock.HeartInfinitActive ? -1 : stock.Heart - Math.Abs(lost);
    }

    static int FindStateOfUser() => Run.Current.Get<AnalyticsSockets>().FirstOpenTaskId.GetAll().FirstOrDefault(NoOpenTask);

    static string FindServerVersion()
    {
        var config = LocalizationUtil.LoadConfigsBasedOnGameID<JwtConfigRepository>("JWT/")[0];
        return $"v{config._jwtServerConfig.versionNumber}/api/";
    }

    /// <summary>The number that reports use for the store of this build. Debug builds have a number of their own.</summary>
    static int GetMarketId() => BuildInfo.GetDefault() switch
    {
        { buildType: BuildType.Debug } => 4,
        { marketType: MarketType.CafeBazaar } => 1,
        { marketType: MarketType.Google or MarketType.Zarin or MarketType.Hilla } => 2,
        { marketType: MarketType.Myket } => 3,
        _ => 0,
    };
}
