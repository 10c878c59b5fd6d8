using Wemble.Ui;
using static Wemble.Passes.MiniSeasonPassPref;

namespace Wemble.Passes;

/// <summary>Mrs. Teaglass shows her stall, once in a player's life.</summary>
static class MiniSeasonPassTutorialView
{
    public static IEnumerator<Wait> Show(BasePopup screen, MiniTrack track, Component bar, Component ticket, Action takeFirstGift)
    {
        yield return Wait.For(PassWalkThrough.Show(screen,
        [
            new(LocalizationTerms.Meta.MiniPass.Lesson.Welcome, () => WelcomeTutorialDone, () => WelcomeTutorialDone = true),
            new(LocalizationTerms.Meta.Pass.Lesson.Golden, () => InitialGoldenRewardsTutorialDone, () => InitialGoldenRewardsTutorialDone = true)
                { Before = ToTheStart, Lit = () => track.FirstPremium },
            new(LocalizationTerms.Meta.Pass.Lesson.FirstGift, () => InitialRewardsTutorialDone, () => InitialRewardsTutorialDone = true)
                { Before = ToTheStart, Lit = () => track.FirstFree, Clicked = takeFirstGift },
            new(LocalizationTerms.Meta.MiniPass.Lesson.Bar, () => ProgressBarTutorialDone, () => ProgressBarTutorialDone = true) { Lit = () => bar },
            new(LocalizationTerms.Meta.Pass.Lesson.Ticket, () => GoldenTicketTutorialDone || MainContainer.MiniSeasonPassContainer.IsPremiumPurchased, () => GoldenTicketTutorialDone = true) { Lit = () => ticket },
        ]));
        IsMetaTutorialDone = true;

        IEnumerator<Wait> ToTheStart()
        {
            if (track.Path.Window.Position > 1) yield return Wait.For(track.GlideTo(0));
        }
    }
}
