namespace Wemble.Meta;

/// <summary>What a feature has to explain on the map's screen. Each visit begins without.</summary>
public sealed class MetaHudTutorialModel
{
    public event Action OnTutorialActivationChanged = () => { };

    public bool ShownTutorial { get; private set; }
    public bool HasBubble { get; private set; }
    public bool HasIconBubble { get; private set; }
    public string TutorialText { get; private set; } = "";

    public void SetTutorial(bool hasBubble, bool hasIconBubble, string tutorialText) => Change(true, hasBubble, hasIconBubble, tutorialText);
    public void ClearTutorial() => Change(false, false, false, "");

    void Change(bool isShown, bool hasBubble, bool hasIconBubble, string text)
    {
        (ShownTutorial, HasBubble, HasIconBubble, TutorialText) = (isShown, hasBubble, hasIconBubble, text);
        OnTutorialActivationChanged();
    }
}
