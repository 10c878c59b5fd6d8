/*
 * Lets a developer watch and disturb the adverts while the game runs. The options that show
 * adverts go through AdHandler as the game does, while the troubles are set on the switches of
 * StandInAds, so a trouble chosen first affects the adverts shown after it.
 */
using System.ComponentModel;

namespace Wemble.AdsAnalytics;

/// <summary>The options for adverts in the developer's panel.</summary>
[Category("Adverts")]
sealed class AdOptions(Run run)
{
    public enum Trouble { None, NoFill, FailsToOpen, BreaksOff, NeverAnswers, AnswersTwice }

    [Option("The network that is asked for adverts.")]
    public string ActiveNetwork => $"{AdHandler.ServiceName}";

    [Option("The number of reports that are not sent yet.")]
    public int UnsentReports => run.Get<ReportSender>().UnsentCount;

    [Option("What goes wrong at the stand-ins of all ad networks.")]
    public Trouble AdTrouble
    {
        // Returns the last choice made here, None at first, and isn't read back from the switches.
        get;
        set
        {
            field = value;
            // Every switch is written each time, so a new choice also undoes the one before. After
            // NoFill, choosing BreaksOff sets FillRate from 0 back to 1.
            foreach (var switches in run.Get<StandInAds>().AllSwitches)
            {
                switches.FillRate = value == Trouble.NoFill ? 0 : 1;
                switches.ErrorBeforeOpening = value == Trouble.FailsToOpen ? "It would not open." : null;
                switches.ErrorAfterOpening = value == Trouble.BreaksOff ? "It broke off." : null;
                switches.NeverAnswers = value == Trouble.NeverAnswers;
                switches.AnswersTwice = value == Trouble.AnswersTwice;
            }
        }
    }

    /// <summary>
    /// No reward callback is passed, so watching to the end gives no heart.
    /// </summary>
    [Option("Shows a rewarded video, which earns nothing.", ClosesPanel = true)]
    public void ShowFilm() => AdHandler.RequestAndShowVideoAd(VideoAdType.Heart);

    [Option("From now on every video counts as watched when it opens.")]
    public void EndFilmsAtOnce() => run.Get<StandInAds>().EndAtOnce();

    /// <summary>
    /// Showing waits for the request's callback, because the advert must be loaded first.
    /// </summary>
    [Option("Shows the advert that comes between levels.", ClosesPanel = true)]
    public void ShowInterstitial() =>
        AdHandler.RequestInterstitialAd(InterstitialAdType.Win, () => AdHandler.ShowInterstitialAd(InterstitialAdType.Win, open: null));

    [Option("Resets the daily limits of videos.")]
    public void ResetDailyVideoLimits()
    {
        // A new controller with a daily limit needs its own line here.
        new HeartAdvController().ResetAdState();
        new DoubleCoinAdvController().ResetAdState();
        new ExtraMoveAdvController().ResetAdState();
        new TvAdvController().ResetAdState();
        new TaskAdvController().ResetAdState();
        new PowerupAdvController(isTournament: false).ResetAdState();
        new LevelStartAdvController().ResetAdState();
    }
}
