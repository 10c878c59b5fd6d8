namespace Wemble.Ui;

/// <summary>Escape closes the bubble that wears this, and only the next one the dialog around it.</summary>
public sealed class ClosesBeforeDialog(Action close) : Component
{
    bool isClosing;

    protected override void Enabled() => Run.Get<Keys>().Pressed += Press;
    protected override void Disabled() => Run.Get<Keys>().Pressed -= Press;

    void Press(EditKey key)
    {
        if (key != EditKey.Back || isClosing || IsGone || Object.FindAbove<BasePopup>() != MainContainer.PopupManager.Top) return;
        isClosing = true;
        Run.Get<Keys>().Take(key);
        close();
    }
}
