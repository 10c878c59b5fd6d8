using Wemble.Ui;
using static Wemble.Passes.MiniSeasonPassPref;

namespace Wemble.Passes;

/// <summary>The tutorial on the mini pass's screen. Each player sees it once, not in every week.</summary>
static class MiniSeasonPassTutorialView
{
    public static IEnumerator<Wait> Show(BasePopup screen, MiniTrack track, Component bar, Component ticket, Action takeFirstGift)
    {
        yield return Wait.For(PassTutorial.Show(screen,
        [
            new(LocalizationTerms.Meta.MiniPass.Lesson.Welcome, () => WelcomeTutorialDone, () => WelcomeTutorialDone = true),
            new(LocalizationTerms.Meta.Pass.Lesson.Golden, () => InitialGoldenRewardsTutorialDone,
                () => InitialGoldenRewardsTutorialDone = true)
                { ScrollIntoView = ScrollToStart, Highlighted = () => track.FirstPremiumCell },
            new(LocalizationTerms.Meta.Pass.Lesson.FirstGift, () => InitialRewardsTutorialDone, () => InitialRewardsTutorialDone = true)
                { ScrollIntoView = ScrollToStart, Highlighted = () => track.FirstFreeCell, HighlightedClicked = takeFirstGift },
            new(LocalizationTerms.Meta.MiniPass.Lesson.Bar, () => ProgressBarTutorialDone, () => ProgressBarTutorialDone = true)
                { Highlighted = () => bar },
            new(LocalizationTerms.Meta.Pass.Lesson.Ticket, IsTicketPageDone, () => GoldenTicketTutorialDone = true)
                { Highlighted = () => ticket },
        ]));
        IsMetaTutorialDone = true;

        static bool IsTicketPageDone() => GoldenTicketTutorialDone || MainContainer.MiniSeasonPassContainer.IsPremiumPurchased;

        IEnumerator<Wait> ScrollToStart()
        {
            if (track.Path.ScrollBox.ScrollPosition > 1) yield return Wait.For(track.ScrollTo(0));
        }
    }
}
