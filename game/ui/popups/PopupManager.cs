namespace Wemble.Ui;

/// <summary>
/// The dialogs of a scene: a stack of open ones, the last on top, and a queue of requests that wait until the present dialog
/// closes.
/// </summary>
public sealed class PopupManager : Component
{
    readonly List<BasePopup> dialogs = [];
    readonly LinkedList<Action> popupQueue = [];
    IDialogScene? scene;
    CoinBalance? purse;
    bool isQueuePaused;
    int backLocker;
    long shown;

    /// <summary>From a dialog's opening until a close finds nobody waiting. Meanwhile requests wait.</summary>
    bool popupIsUp;

    /// <summary>The number of open dialogs, after each opening and closing.</summary>
    public event Action<int> OnDialogStateUpdated = _ => { };
    public event Action OnDialogOpened = () => { };
    public event Action OnDialogClosed = () => { };

    /// <summary>On a canvas of its own, so that dialogs lie in front of whatever the scene shows.</summary>
    public static PopupManager InFrontOf(Camera camera) => Canvas.InFrontOf(camera, layer: 2500).Object.Add<PopupManager>();

    public BasePopup? Top => dialogs is [.., var top] ? top : null;

    protected override void Created()
    {
        scene = Object.FindAbove<IDialogScene>();
        MainContainer.PopupManager = this;
    }

    public bool IsAnyDialogActive() => dialogs.Count > 0;

    /// <summary>How many requests wait; not how many dialogs are open.</summary>
    public int CurrentDialogCount() => popupQueue.Count;

    /// <summary>Opens the dialog of a path. The caller configures it in the same frame, before it is built and seen.</summary>
    public T ShowDialog<T>(string path, bool playWithSound = true) where T : BasePopup
    {
        var templates = Run.Get<Templates>();
        return ShowDialog<T>(parent => templates.Make(path, parent), playWithSound);
    }

    /// <param name="template">Makes the dialog under the given object.</param>
    public T ShowDialog<T>(Func<SceneObject, SceneObject> template, bool playWithSound = true) where T : BasePopup
    {
        bool wasUp = popupIsUp;
        popupIsUp = true;
        if (scene != null) scene.IsShowingPopup = true;
        if (playWithSound) PlayOpenSFX();
        try
        {
            var dialog = Make<T>(template);
            shown++;
            Push(dialog);
            return dialog;
        }
        catch
        {
            // Nothing would ever close it, and every request would wait for that.
            popupIsUp = wasUp;
            if (scene != null) scene.IsShowingPopup = wasUp;
            throw;
        }
    }

    T Make<T>(Func<SceneObject, SceneObject> template) where T : BasePopup
    {
        var made = template(Object);
        if (made.Find<BasePopup>() is T dialog) return dialog;
        made.Destroy();
        throw new ArgumentException($"'{made.Name}' is no {typeof(T).Name}: register its template with one at the top.");
    }

    static void PlayOpenSFX()
    {
        PlindoAudio.Play(AudioLibrary.BUTTON_NORMAL);
        PlindoAudio.Play(AudioLibrary.TRANSITION);
    }

    void Push(BasePopup dialog)
    {
        dialog.Init(this);
        Top?.OnPanelShownInTop();
        dialogs.Add(dialog);
        if (dialog.ShowsCoinBalance && Object.Find<Canvas>() is { } canvas) purse ??= CoinBalance.Over(this, canvas);
        OnDialogStateUpdated(dialogs.Count);
        OnDialogOpened();
    }

    /// <summary>The uppermost open dialog of just this kind.</summary>
    public bool TryToGetPopup<T>(out T? popup) where T : BasePopup
    {
        popup = (T?)dialogs.FindLast(d => d.GetType() == typeof(T));
        return popup != null;
    }

    /// <summary>Opens something when it is its turn: at once, or after the present dialog and those who asked before.</summary>
    public void RequestPopup(Action? callback) => Request(callback, "Enqueued requested popup...", popupQueue.AddLast);

    /// <summary>Shows a dialog when it is its turn.</summary>
    public void RequestDialog<T>(string path, Action<T>? prepare = null) where T : BasePopup => RequestPopup(() =>
    {
        var dialog = ShowDialog<T>(path);
        prepare?.Invoke(dialog);
    });

    /// <summary>Its turn comes before that of all who wait.</summary>
    public void RequestPopupForced(Action? callback) => Request(callback, "Force Enqueued requested popup...", popupQueue.AddFirst);

    void Request(Action? callback, string note, Func<Action, LinkedListNode<Action>> enqueue)
    {
        if (callback == null) return;
        if (!popupIsUp)
        {
            callback();
            return;
        }
        enqueue(callback);
        Run.Note(note);
    }

    public void PausePopupQueue() => isQueuePaused = true;

    public void ResumePopupQueue()
    {
        isQueuePaused = false;
        if (dialogs.Count == 0 && popupIsUp) ShowNextRequested();
    }

    /// <summary>Closes the top dialog without animation.</summary>
    public void RemoveLastDialog() => RemoveDialog(Top);

    /// <summary>Closes one dialog without animation, wherever it lies, and lets the next request have its turn.</summary>
    public void RemoveDialog(BasePopup? popup)
    {
        if (popup == null || !dialogs.Contains(popup)) return;
        bool wasTop = popup == Top;
        dialogs.Remove(popup);
        popup.OnClosed();
        popup.Object.Destroy();
        Run.Note($"Removed dialog: {popup.GetType().Name}");
        if (scene != null) scene.IsShowingPopup = false;
        OnDialogStateUpdated(dialogs.Count);
        OnDialogClosed();
        if (wasTop) Top?.OnTopPanelRemoved();
        ShowNextRequested();
    }

    /// <summary>Requests that decide to show nothing are passed over, or the rest would wait for ever.</summary>
    void ShowNextRequested()
    {
        long before = shown;
        while (popupQueue.First is { } next && shown == before)
        {
            if (isQueuePaused) return;
            popupQueue.RemoveFirst();
            try { next.Value(); }
            catch (Exception e) { Run.Report(e, "a requested dialog"); }
        }
        if (shown != before) return;
        popupIsUp = false;
        scene?.OnPopupQueueEmpty();
    }

    /// <summary>Before another scene, or a screen that replaces all. The dialogs are not told.</summary>
    public void RemoveAllDialogs()
    {
        foreach (var dialog in dialogs) dialog.Object.Destroy();
        dialogs.Clear();
        popupQueue.Clear();
        popupIsUp = false;
        if (scene != null) scene.IsShowingPopup = false;
        scene?.OnPopupQueueEmpty();
        OnDialogStateUpdated(0);
        OnDialogClosed();
    }

    /// <summary>The back key does nothing until as many <see cref="DecreaseBackLocker"/> have followed.</summary>
    public void IncreaseBackLocker() => backLocker++;
    public void DecreaseBackLocker() => backLocker = Math.Max(0, backLocker - 1);

    protected override void Frame()
    {
        if (Run.Get<Keys>().WentDown(EditKey.Back)) GoBack();
        if (Run.Get<Keys>().WentDown(EditKey.Enter) && Top is { IgnoresEnterKey: false } top) GoOn(top);
    }

    /// <summary>Enter stands for the button that leads on, and neither spends nor erases anything: its name says so, never its words.</summary>
    void GoOn(BasePopup top)
    {
        var hand = new Hand(Run);
        if (top.Object.FindAllBelow<TapArea>().Where(LeadsOn).ToArray().Any(hand.TryTap)) Run.Get<Keys>().Take(EditKey.Enter);
    }

    static bool LeadsOn(TapArea area) => area.Object.Name is "go on" or "play" or "stay" or "take";

    void GoBack()
    {
        if (backLocker > 0 || scene is { IsBackKeyLocked: true }) return;
        if (Top is not { } top) scene?.BackKeyWithoutDialog();
        else if (top.CanHandleBackButton()) top.CloseSelf();
    }
}
