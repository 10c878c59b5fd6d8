using Lesson = LocalizationTerms.Meta.Pass.Lesson;
using Pref = Wemble.Passes.SeasonPassMainTutorialPref;

namespace Wemble.Passes;

/// <summary>
/// The tutorial that the player sees when they open the season pass for the first time in a season. If it was interrupted, it goes on with
/// the first page that the player hasn't seen.
/// </summary>
static class SeasonPassMainTutorial
{
    const double ScrollSeconds = 1.2, PauseSeconds = 1.2;

    static SeasonPassConfig Config => MainContainer.SeasonPassContainer.SeasonPassConfig;

    public static IEnumerator<Wait> Show(SeasonPassMainPopup screen, SeasonTrack track, Component bar, Component ticket)
    {
        if (SeasonPassPref.GetShownMainTutorial()) yield break;
        int[] stepsOfTour = [.. Config.OrdinarySteps.Where(step => step.VIPReward.ShouldShowInTutorial).Select(step => step.Step)];
        Component? giftOfTour = null;
        yield return Wait.For(PassTutorial.Show(screen,
        [
            Page(Lesson.Welcome, Pref.Welcome),
            Page(Lesson.Golden, Pref.InitialGoldenRewards) with
            {
                ScrollIntoView = ScrollToStart,
                Highlighted = () => track.FindCell(SeasonTrack.TicketColumn, isVip: true),
            },
            Page(Lesson.Special, Pref.SpecialRewards, isNeeded: stepsOfTour.Length > 0) with
            {
                Tour = ShowSpecialGifts,
                Highlighted = () => giftOfTour,
            },

            // This page is done when the player has taken the first free gift.
            new(Lesson.FirstGift, () => SeasonPassPref.IsFreeRewardClaimed(0))
            {
                ScrollIntoView = ScrollToStart,
                Highlighted = () => track.FindCell(0, isVip: false),
                HighlightedClicked = () => screen.OnGiftTapped(Config.SeasonPassStepInfos[0], isVip: false, track),
            },
            Page(Lesson.Bar, Pref.ProgressBar) with { Highlighted = () => bar },
            Page(Lesson.Ticket, Pref.GoldenTicket, isNeeded: MainContainer.SeasonPassContainer.NeedToBeConvert) with
            {
                Highlighted = () => ticket,
            },
        ]));
        SeasonPassPref.SetShownMainTutorial();

        IEnumerator<Wait> ScrollToStart()
        {
            if (track.Path.ScrollBox.ScrollPosition > 0) yield return Wait.For(track.ScrollTo(0, ScrollSeconds));
        }

        IEnumerator<Wait> ShowSpecialGifts()
        {
            foreach (int step in stepsOfTour)
            {
                giftOfTour = track.FindCell(step, isVip: true);  // the tutorial's page highlights this gift
                yield return Wait.For(track.ScrollTo(step, ScrollSeconds));
                yield return Wait.Seconds(PauseSeconds);
            }
        }
    }

    /// <param name="key">The stored value that says whether the player has seen the page.</param>
    static PassTutorialPage Page(string text, string key, bool isNeeded = true) =>
        new(text, () => !isNeeded || Pref.IsDone(key), () => Pref.SetDone(key));
}
