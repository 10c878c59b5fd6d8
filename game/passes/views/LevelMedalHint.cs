using Wemble.Level;
using Wemble.Ui;

namespace Wemble.Passes;

/// <summary>Points once at a pass's medals on the level's plaque.</summary>
sealed class LevelMedalHint(Pass pass, LevelManager level, string words) : Component
{
    const double IgnoreClicksSeconds = 1.5;

    protected override void Started() => Begin(Explain());

    IEnumerator<Wait> Explain()
    {
        // The other pass may have its own word to say.
        while (Spotlight.Shown != null) yield return Wait.Frame;
        if (level.Outcome != LevelOutcome.Playing) yield break;
        var medals = Run.Root.FindAllBelow<RowBox>().FirstOrDefault(row => row.Object.Name == pass.Medal);
        var light = Spotlight.Show(medals ?? (Component)this, words).Light(() => medals);
        light.IgnoreClicksSeconds = IgnoreClicksSeconds;
        TutorialUiItems.FadeInItemsWithAnimation(new(light), null);
        yield return Wait.Until(() => light.IsGone || level.Outcome != LevelOutcome.Playing);
        light.Close();
        pass.IsTutorialDone = true;
    }
}
