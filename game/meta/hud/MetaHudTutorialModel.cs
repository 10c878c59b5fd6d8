namespace Wemble.Meta;

/// <summary>What a feature has to explain on the map's screen. Each visit begins without.</summary>
public sealed class MetaHudTutorialModel
{
    public event Action OnTutorialActivationChanged = () => { };

    public bool ShownTutorial { get; private set; }
    public bool HasBubble { get; private set; }
    public bool HasIconBubble => Icon != null;
    public string? Icon { get; private set; }
    public string TutorialText { get; private set; } = "";

    /// <summary>It is seen at once, as <see cref="Ui.Spotlight.Shown"/>: light there what it speaks of.</summary>
    /// <param name="icon">The name of a picture beside the text.</param>
    public void SetTutorial(bool hasBubble, string? icon, string tutorialText) => Change(true, hasBubble, icon, tutorialText);
    public void ClearTutorial() => Change(false, false, null, "");

    void Change(bool isShown, bool hasBubble, string? icon, string text)
    {
        (ShownTutorial, HasBubble, Icon, TutorialText) = (isShown, hasBubble, icon, text);
        OnTutorialActivationChanged();
    }
}
