namespace Wemble.Ui;

/// <summary>
/// A dialog. <see cref="PopupManager.ShowDialog{T}(string, bool)"/> creates it. The caller then sets its properties in the same frame, and
/// after that the dialog builds its parts. See the example in README.md in the folder above.
/// </summary>
public abstract class BasePopup : View
{
    /// <summary>
    /// How long a dialog ignores taps after it has appeared, because the player may have meant them for what was there before.
    /// </summary>
    const double SecondsWithoutTaps = .3;

    /// <summary>The same for dialogs in which a tap can destroy something. The player must have time to see what they are asked.</summary>
    const double SecondsWithoutTapsIfDangerous = 1;

    PopupManager? manager;

    /// <summary>Covers the dialog while it closes, so that nothing in it can be tapped.</summary>
    SceneObject? tapBlocker;

    /// <summary>
    /// True from the first request to close. From then on nothing in the dialog can be tapped. A dialog that decides to stay open sets it
    /// back to false.
    /// </summary>
    public bool IsClosing
    {
        get => tapBlocker != null;
        protected set
        {
            if (value == IsClosing) return;
            tapBlocker?.Destroy();
            tapBlocker = value ? AddTapBlocker("closing") : null;
        }
    }

    /// <summary>Plays the dialog's animations: Enter when it opens, Exit when it closes.</summary>
    public MiniTweenController MiniTweenController { get; private set; } = null!;

    /// <summary>Called once, when the dialog has closed.</summary>
    public Action? OnClose { get; set; }
    /// <summary>Sets <see cref="OnClose"/>. It doesn't close the dialog.</summary>
    public void OnCloseSelf(Action callback) => OnClose = callback;

    internal void Init(PopupManager manager)
    {
        this.manager = manager;
        MiniTweenController = DialogMotion.AddTo(this);
        OnCreated();
        IgnoreTaps(SecondsWithoutTaps);
    }

    /// <summary>
    /// A dialog calls this when it opens, if a tap in it can destroy something. Otherwise a player who taps twice could do that unread.
    /// </summary>
    protected void IgnoreTapsLonger() => IgnoreTaps(SecondsWithoutTapsIfDangerous);

    void IgnoreTaps(double seconds)
    {
        var tapBlocker = AddTapBlocker("opening");
        Object.Sequence().At(seconds, tapBlocker.Destroy);  // also if the dialog is hidden at that moment
    }

    /// <summary>Covers the dialog with something invisible that takes all taps.</summary>
    SceneObject AddTapBlocker(string name)
    {
        var blocker = new SceneObject(name, Object);
        blocker.Add(new Shade { Colour = default });
        return blocker;
    }

    /// <summary>Called inside ShowDialog, before the caller sets the dialog's properties.</summary>
    protected virtual void OnCreated() => MiniTweenController.FireTween(MiniTweenType.Enter, ignoreDelay: false);

    /// <summary>True for dialogs in which the player has to choose: the Enter key then presses none of the buttons.</summary>
    public virtual bool IgnoresEnterKey => false;

    /// <summary>Whether the back key closes this dialog when it is on top.</summary>
    public virtual bool CanHandleBackButton() => true;

    /// <summary>True for dialogs that sell something for coins: the player's coins are shown beside the dialog.</summary>
    public virtual bool ShowsCoinBalance => false;

    /// <summary>
    /// Called by the plus button beside the player's coins. Null: there is no plus button, for example because the dialog has its own
    /// button to the shop.
    /// </summary>
    public virtual Action? GetMoreCoins => null;

    /// <summary>True for dialogs that disappear while another dialog is open above them.</summary>
    protected virtual bool HidesUnderOtherDialogs => false;

    /// <summary>True for dialogs that close without the usual sound.</summary>
    protected virtual bool ClosesSilently => false;

    /// <summary>Called when another dialog has opened above this one.</summary>
    public virtual void OnPanelShownInTop()
    {
        if (HidesUnderOtherDialogs && !IsClosing) MiniTweenController.FireTween(MiniTweenType.Exit, ignoreDelay: false);
    }

    /// <summary>Called when the dialog above this one has closed.</summary>
    public virtual void OnTopPanelRemoved()
    {
        if (HidesUnderOtherDialogs && !IsClosing) MiniTweenController.FireTween(MiniTweenType.Enter, ignoreDelay: false);
    }

    /// <summary>Called when the dialog begins to close. Dialogs override it to send a report or to pass on a result.</summary>
    protected virtual void OnClosing() { }

    /// <summary>
    /// Called just before the dialog's object is destroyed, but not if <see cref="PopupManager.RemoveAllDialogs"/> destroys it.
    /// </summary>
    public virtual void OnClosed() { }

    public sealed override void Close() => CloseSelf();

    /// <summary>Closes the dialog with its Exit animation, and removes it afterwards. Further calls do nothing.</summary>
    public virtual void CloseSelf()
    {
        if (IsClosing) return;
        IsClosing = true;
        OnClosing();
        MiniTweenController.OnEnd += CloseNow;
        MiniTweenController.FireTween(MiniTweenType.Exit, ignoreDelay: false);
        if (!ClosesSilently) PlayCloseSFX();
    }

    /// <summary>Closes the dialog without an animation.</summary>
    protected void CloseNow()
    {
        if (Object.IsGone) return;
        manager?.RemoveDialog(this);
        OnClose?.Invoke();
    }

    /// <summary>
    /// Closes the dialog without an animation after a tap. The dialog below ignores a second click.
    /// </summary>
    protected void CloseAtOnce()
    {
        CloseNow();
        manager?.Top?.IgnoreSecondClick();
    }

    /// <summary>
    /// Called after a tap has closed what lay in front of this dialog. The player may have clicked twice, so taps are ignored for a moment.
    /// </summary>
    public void IgnoreSecondClick() => IgnoreTaps(SecondsWithoutTaps);

    protected static void PlayCloseSFX()
    {
        PlindoAudio.Play(AudioLibrary.BUTTON_CLOSE);
        PlindoAudio.Play(AudioLibrary.TRANSITION);
    }

    /// <summary>Hides the dialog, for example while it has opened another one. <see cref="ShowSelf"/> shows it again.</summary>
    public void HideSelf() => Object.Active = false;
    public void ShowSelf() => Object.Active = true;
}
