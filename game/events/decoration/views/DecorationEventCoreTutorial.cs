using Wemble.Level;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Events;

/// <summary>
/// The lesson that explains the blossoms on the tiles. It is shown in the first level that the player plays during a fair.
/// </summary>
static class DecorationEventCoreTutorial
{
    const double IgnoreClicksSeconds = 1.5;

    public static void ConnectToLevel(LevelParts parts)
    {
        if (MainContainer.CurrencyInfoModel.IsActive) parts.Start.BoardShown += () => ShowIfDue(parts);
    }

    static void ShowIfDue(LevelParts parts)
    {
        var fair = DecorationEventContainer.Current;
        if (!fair.IsCurrentlyActivated || fair.Prefs.HasShownCoreTutorial) return;

        // If the level has a lesson of its own, this one is shown in the next level.
        if (parts.Level.CurrentLevelData.HasTutorial) return;

        var counter = parts.Root.FindBelow<CurrencyCounter>();
        if (counter == null) return;
        var lesson = Spotlight.Show(counter).Light(counter)
            .SetClickMode(SpotlightClick.ClosesAnywhere, clicked: () => fair.Prefs.HasShownCoreTutorial = true);
        lesson.Content = () => Row(Theme.Gap,
            CurrencyIconHudBehaviour.CurrencyIcon(130),
            Speech(LocalizationTerms.Core.Tutorial.DecorationEvent).Sized(40).Wide(560));
        lesson.IgnoreClicksSeconds = IgnoreClicksSeconds;
        TutorialUiItems.FadeInItemsWithAnimation(new(lesson), onComplete: null);
    }
}
