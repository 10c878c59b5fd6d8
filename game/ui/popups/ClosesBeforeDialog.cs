namespace Wemble.Ui;

/// <summary>
/// Add this to a bubble inside a dialog. The first press of the Escape key then closes only the bubble, and the next one closes the dialog.
/// </summary>
public sealed class ClosesBeforeDialog(Action closeBubble) : Component
{
    bool isClosing;

    protected override void Enabled() => Run.Get<Keys>().Pressed += OnKeyPressed;
    protected override void Disabled() => Run.Get<Keys>().Pressed -= OnKeyPressed;

    void OnKeyPressed(EditKey key)
    {
        if (key != EditKey.Back || isClosing || IsGone) return;
        bool isInTopDialog = Object.FindAbove<BasePopup>() == MainContainer.PopupManager.Top;
        if (!isInTopDialog) return;
        isClosing = true;
        Run.Get<Keys>().Consume(key);  // so that the dialog doesn't receive the key
        closeBubble();
    }
}
