namespace Wemble.Meta;

/// <summary>The hint that a feature shows over the map. There is at most one, and each visit to the map begins without one.</summary>
public sealed class MetaHudTutorialModel
{
    public event Action OnTutorialActivationChanged = () => { };

    public bool ShownTutorial { get; private set; }
    public bool HasBubble { get; private set; }
    public bool HasIconBubble => Icon != null;
    public string? Icon { get; private set; }
    public string TutorialText { get; private set; } = "";

    /// <summary>
    /// Shows a hint at once. The caller can then highlight the explained icon with <see cref="Ui.Spotlight.Shown"/>.
    /// </summary>
    /// <param name="hasBubble">Whether the text is shown.</param>
    /// <param name="icon">The name of the picture beside the text.</param>
    public void SetTutorial(bool hasBubble, string? icon, string tutorialText) =>
        Change(isShown: true, hasBubble, icon, tutorialText);

    public void ClearTutorial() => Change(isShown: false, hasBubble: false, icon: null, text: "");

    void Change(bool isShown, bool hasBubble, string? icon, string text)
    {
        ShownTutorial = isShown;
        HasBubble = hasBubble;
        Icon = icon;
        TutorialText = text;
        OnTutorialActivationChanged();
    }
}
