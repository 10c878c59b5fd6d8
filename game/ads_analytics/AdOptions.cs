using System.ComponentModel;
using Wemble.Foundation;
using Wemble.Host;

namespace Wemble.AdsAnalytics;

sealed class AdOptions(Run run)
{
    const string Group = "Adverts";

    [Category(Group)] public string ActiveNetwork => $"{AdHandler.ServiceName}";
    [Category(Group)] public int UnsentReports => run.Get<ReportSender>().Unsent;

    [Category(Group)] public void ShowFilm() => AdHandler.RequestAndShowVideoAd(VideoAdType.Heart);
    [Category(Group)] public void EndFilmsAtOnce() => run.Get<StandInAds>().EndAtOnce();

    [Category(Group)]
    public void ShowInterstitial() => AdHandler.RequestInterstitialAd(InterstitialAdType.Win, () => AdHandler.ShowInterstitialAd(InterstitialAdType.Win, open: null));

    [Category(Group)]
    public void BeginANewDayOfFilms()
    {
        new HeartAdvController().ResetAdState();
        new DoubleCoinAdvController().ResetAdState();
        new ExtraMoveAdvController().ResetAdState();
        new TvAdvController().ResetAdState();
        new TaskAdvController().ResetAdState();
        new PowerupAdvController(isTournament: false).ResetAdState();
        new LevelStartAdvController().ResetAdState();
    }
}
