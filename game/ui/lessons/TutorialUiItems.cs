namespace Wemble.Ui;

/// <summary>A page of a feature's lesson, which comes slowly: <c>FadeInItemsWithAnimation(new(Spotlight.Show(this, words)), null)</c>.</summary>
public sealed record TutorialUiItems(Spotlight Spotlight)
{
    const double FadeSeconds = .7, BubbleAt = .5, CompleteAt = 1;

    public SceneObject tutorialWindows => Spotlight.Object;

    /// <summary>No click counts before it is complete.</summary>
    public static void FadeInItemsWithAnimation(TutorialUiItems uiItems, Action? onComplete)
    {
        uiItems.tutorialWindows.Active = true;
        uiItems.Spotlight.IgnoreClicksSeconds = Math.Max(uiItems.Spotlight.IgnoreClicksSeconds, CompleteAt);
        uiItems.Spotlight.Appear(FadeSeconds, BubbleAt).At(CompleteAt, () => onComplete?.Invoke());
    }
}
