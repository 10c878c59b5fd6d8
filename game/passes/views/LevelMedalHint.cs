using Wemble.Level;
using Wemble.Ui;

namespace Wemble.Passes;

/// <summary>
/// Explains the pass's medals at the start of a level, with a spotlight on them. The player sees this once for the mini pass, and once in
/// each season for the season pass.
/// </summary>
sealed class LevelMedalHint(Pass pass, LevelManager level, string text) : Component
{
    const double IgnoreClicksSeconds = 1.5;

    /// <summary>If the level has a lesson of its own, the medals are explained in the next level.</summary>
    public static bool IsDue(Pass pass, LevelManager level) => !pass.IsTutorialDone && !level.tutorialShownInLevel;

    protected override void Started() => Begin(Explain());

    IEnumerator<Wait> Explain()
    {
        if (!IsDue(pass, level)) yield break;

        // Only one spotlight can be shown at a time.
        while (Spotlight.Shown != null) yield return Wait.Frame;
        if (level.Outcome != LevelOutcome.Playing) yield break;

        var medals = Run.Root.FindAllBelow<RowBox>().FirstOrDefault(row => row.Object.Name == pass.Medal);
        Component owner = medals == null ? this : medals;  // if the medals aren't shown, only the text appears
        var spotlight = Spotlight.Show(owner, text).Light(() => medals);
        spotlight.IgnoreClicksSeconds = IgnoreClicksSeconds;
        TutorialUiItems.FadeInItemsWithAnimation(new(spotlight), onComplete: null);
        yield return Wait.Until(() => spotlight.IsGone || level.Outcome != LevelOutcome.Playing);
        spotlight.Close();
        pass.IsTutorialDone = true;
    }
}
