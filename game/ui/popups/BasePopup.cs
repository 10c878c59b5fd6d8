namespace Wemble.Ui;

/// <summary>
/// A dialog. The popup manager makes it from a template by path; who opened it sets its fields in the same frame; then it is
/// built from them. README.md in the folder above shows one in ten lines.
/// </summary>
public abstract class BasePopup : View
{
    PopupManager? manager;
    SceneObject? cover;

    /// <summary>
    /// Set by the first request to close; from then on nothing in the dialog can be tapped. One that stays open after all
    /// clears it itself.
    /// </summary>
    protected bool IsClosing
    {
        get => cover != null;
        set
        {
            if (value == IsClosing) return;
            cover?.Destroy();
            cover = value ? new SceneObject("closing", Object) : null;
            cover?.Add(new Shade { Colour = default });
        }
    }

    /// <summary>It was asked to close, and is still seen.</summary>
    public bool IsLeaving => IsClosing;

    /// <summary>Its presets: Enter is played when it opens, Exit when it closes.</summary>
    public MiniTweenController MiniTweenController { get; private set; } = null!;

    /// <summary>Told once, when the dialog has closed.</summary>
    public Action? OnClose { get; set; }
    public void OnCloseSelf(Action callback) => OnClose = callback;

    internal void Init(PopupManager by)
    {
        manager = by;
        MiniTweenController = DialogMotion.AddTo(this);
        OnCreated();
    }

    /// <summary>Called inside ShowDialog, before the caller configures the dialog.</summary>
    protected virtual void OnCreated() => MiniTweenController.FireTween(MiniTweenType.Enter, ignoreDelay: false);

    /// <summary>Just before the dialog's object is destroyed.</summary>
    public virtual void OnClosed() { }

    /// <summary>No button of it merely leads on, so Enter presses none.</summary>
    public virtual bool IgnoresEnterKey => false;

    /// <summary>False: the back key does nothing while this dialog is on top.</summary>
    public virtual bool CanHandleBackButton() => true;

    /// <summary>Something in it costs coins: the player sees how many there are.</summary>
    public virtual bool ShowsCoinBalance => false;

    /// <summary>Leads to more coins, where no button of the dialog does: the counter wears a plus.</summary>
    public virtual Action? GetMoreCoins => null;

    /// <summary>It is out of sight while another dialog lies above it, so that they don't pile up.</summary>
    protected virtual bool HidesUnderOtherDialogs => false;

    /// <summary>The dialog above it has closed.</summary>
    public virtual void OnTopPanelRemoved()
    {
        if (HidesUnderOtherDialogs && !IsClosing) MiniTweenController.FireTween(MiniTweenType.Enter, ignoreDelay: false);
    }

    /// <summary>Another dialog has opened above it.</summary>
    public virtual void OnPanelShownInTop()
    {
        if (HidesUnderOtherDialogs && !IsClosing) MiniTweenController.FireTween(MiniTweenType.Exit, ignoreDelay: false);
    }

    /// <summary>What the dialog does at the start of its own close: report, hand over a result.</summary>
    protected virtual void OnClosing() { }

    public sealed override void Close() => CloseSelf();

    /// <summary>Leaves with its Exit preset; it is gone 0.2 s later. Asking again meanwhile changes nothing.</summary>
    public virtual void CloseSelf()
    {
        if (IsClosing) return;
        IsClosing = true;
        OnClosing();
        MiniTweenController.OnEnd += CloseNow;
        MiniTweenController.FireTween(MiniTweenType.Exit, ignoreDelay: false);
        PlayCloseSFX();
    }

    /// <summary>Without animation.</summary>
    protected void CloseNow()
    {
        if (Object.IsGone) return;
        manager?.RemoveDialog(this);
        OnClose?.Invoke();
    }

    protected static void PlayCloseSFX()
    {
        PlindoAudio.Play(AudioLibrary.BUTTON_CLOSE);
        PlindoAudio.Play(AudioLibrary.TRANSITION);
    }

    /// <summary>Out of sight while a dialog of its own is open.</summary>
    public void HideSelf() => Object.Active = false;
    public void ShowSelf() => Object.Active = true;
}
