namespace Wemble.Ui;

/// <summary>
/// A page of a feature's tutorial that appears slowly:
/// <c>TutorialUiItems.FadeInItemsWithAnimation(new(Spotlight.Show(this, words)), null)</c>.
/// </summary>
public sealed record TutorialUiItems(Spotlight Spotlight)
{
    const double FadeSeconds = .7, BubbleAfter = .5, CompleteAfter = 1;

    public SceneObject tutorialWindows => Spotlight.Object;

    /// <summary>Shows the page. Clicks are ignored until the animation is complete.</summary>
    public static void FadeInItemsWithAnimation(TutorialUiItems uiItems, Action? onComplete)
    {
        uiItems.tutorialWindows.Active = true;
        uiItems.Spotlight.IgnoreClicksSeconds = Math.Max(uiItems.Spotlight.IgnoreClicksSeconds, CompleteAfter);
        uiItems.Spotlight.Appear(FadeSeconds, BubbleAfter).At(CompleteAfter, () => onComplete?.Invoke());
    }
}
