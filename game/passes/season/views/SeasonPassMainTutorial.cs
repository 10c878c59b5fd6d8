using Lesson = LocalizationTerms.Meta.Pass.Lesson;
using Pref = Wemble.Passes.SeasonPassMainTutorialPref;

namespace Wemble.Passes;

/// <summary>The walk-through of a season's first opening. It goes on from the first page that was not read.</summary>
static class SeasonPassMainTutorial
{
    const double GlideSeconds = 1.2, LookSeconds = 1.2;

    static SeasonPassConfig Config => MainContainer.SeasonPassContainer.SeasonPassConfig;

    public static IEnumerator<Wait> Show(SeasonPassMainPopup screen, SeasonTrack track, Component bar, Component ticket)
    {
        if (SeasonPassPref.GetShownMainTutorial()) yield break;
        int[] special = [.. Config.OrdinarySteps.Where(step => step.VIPReward.ShouldShowInTutorial).Select(step => step.Step)];
        Component? toured = null;
        yield return Wait.For(PassWalkThrough.Show(screen,
        [
            Page(Lesson.Welcome, Pref.Welcome),
            Page(Lesson.Golden, Pref.InitialGoldenRewards) with { Before = BackToTheStart, Lit = () => track.Cell(-1, isVip: true) },
            Page(Lesson.Special, Pref.SpecialRewards, isNeeded: special.Length > 0) with { Tour = Tour, Lit = () => toured },
            new(Lesson.FirstGift, () => SeasonPassPref.IsFreeRewardClaimed(0))
            {
                Before = BackToTheStart,
                Lit = () => track.Cell(0, isVip: false),
                Clicked = () => screen.Tapped(Config.SeasonPassStepInfos[0], isVip: false, track),
            },
            Page(Lesson.Bar, Pref.ProgressBar) with { Lit = () => bar.Object.Parent!.Find<LayersBox>() },
            Page(Lesson.Ticket, Pref.GoldenTicket, isNeeded: MainContainer.SeasonPassContainer.NeedToBeConvert) with { Lit = () => ticket },
        ]));
        SeasonPassPref.SetShownMainTutorial();

        IEnumerator<Wait> BackToTheStart()
        {
            if (track.Path.Window.Position > 0) yield return Wait.For(track.GlideTo(0, GlideSeconds));
        }

        IEnumerator<Wait> Tour()
        {
            foreach (int step in special)
            {
                toured = track.Cell(step, isVip: true);
                yield return Wait.For(track.GlideTo(step, GlideSeconds));
                yield return Wait.Seconds(LookSeconds);
            }
        }
    }

    static PassLessonPage Page(string words, string key, bool isNeeded = true) => new(words, () => !isNeeded || Pref.IsDone(key), () => Pref.SetDone(key));
}
