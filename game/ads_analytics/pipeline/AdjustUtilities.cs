using Wemble.Online;
using Wemble.Ui;

namespace Wemble.AdsAnalytics;

/// <summary>What every event tells of the player.</summary>
static class AdjustUtilities
{
    const int NoTaskOpen = 10000;

    public static AdjustEventData BasicData()
    {
        var stock = MainContainer.MetaInventory;
        return new()
        {
            PlayerLevel = stock.LastLevel, StateLevel = FindStateOfUser(),
            CurrencyCoin = stock.CurrentCoin, CurrencyStar = stock.CurrentStar, CurrencyHeart = GetHeartCount(),
            CohortVersion = ABTestRepository.GetCohort(), ServerVersion = FindServerVersion(), MarketId = GetMarketId(),
            MWUserName = JwtPrefs.SigninInfo.LoadUsername(), NakamaUserName = TournamentPref.Username,
        };
    }

    public static int GetHeartCount(int lost = 0) => MainContainer.MetaInventory is { HeartInfinitActive: false } stock ? stock.Heart - Math.Abs(lost) : -1;

    static int FindStateOfUser() => Run.Current.Get<AnalyticsSockets>().StateLevel.GetAll().FirstOrDefault(NoTaskOpen);

    static string FindServerVersion() => $"v{LocalizationUtil.LoadConfigsBasedOnGameID<JwtConfigRepository>("JWT/")[0]._jwtServerConfig.versionNumber}/api/";

    static int GetMarketId() => BuildInfo.GetDefault() switch
    {
        { buildType: BuildType.Debug } => 4,
        { marketType: MarketType.CafeBazaar } => 1,
        { marketType: MarketType.Google or MarketType.Zarin or MarketType.Hilla } => 2,
        { marketType: MarketType.Myket } => 3,
        _ => 0,
    };
}
