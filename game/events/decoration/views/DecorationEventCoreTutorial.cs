using Wemble.Level;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Events;

/// <summary>In the first level of a fair: what the blossoms on the tiles are about.</summary>
static class DecorationEventCoreTutorial
{
    const double IgnoreClicksSeconds = 1.5;

    public static void Join(LevelParts parts)
    {
        if (MainContainer.CurrencyInfoModel.IsActive) parts.Start.BoardShown += () => ShowWhenDue(parts);
    }

    /// <summary>A level with a lesson of its own leaves it to the next one.</summary>
    static void ShowWhenDue(LevelParts parts)
    {
        var fair = DecorationEventContainer.Current;
        if (!fair.IsCurrentlyActivated || fair.Prefs.HasShownCoreTutorial || parts.Level.CurrentLevelData.HasTutorial) return;
        if (parts.Root.FindBelow<CurrencyCounter>() is not { } counter) return;
        var lesson = Spotlight.Show(counter).Light(counter).Until(SpotlightClick.ClosesAnywhere, () => fair.Prefs.HasShownCoreTutorial = true);
        lesson.Content = () => Row(Theme.Gap, CurrencyIconHudBehaviour.Currency(130), Speech(LocalizationTerms.Core.Tutorial.DecorationEvent).Sized(40).Wide(560));
        lesson.IgnoreClicksSeconds = IgnoreClicksSeconds;
        TutorialUiItems.FadeInItemsWithAnimation(new(lesson), null);
    }
}
