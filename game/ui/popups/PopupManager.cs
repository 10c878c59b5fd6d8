namespace Wemble.Ui;

/// <summary>
/// Manages the dialogs of a scene. The open dialogs are a stack: the one that was opened last is on top. Requests for further dialogs
/// wait in a queue until the open dialog closes.
/// </summary>
public sealed class PopupManager : Component
{
    readonly List<BasePopup> dialogs = [];
    readonly LinkedList<Action> waitingRequests = [];

    /// <summary>While any of these dialogs is open, no waiting request is called.</summary>
    readonly HashSet<BasePopup> dialogsPausingQueue = [];
    IDialogScene? scene;
    CoinBalance? coinBalance;

    /// <summary>The back key works only while this is 0.</summary>
    int backLockCount;

    /// <summary>How many dialogs have been opened so far.</summary>
    long openedCount;

    /// <summary>Whether new requests go to the queue: from the opening of a dialog until one closes and no request waits.</summary>
    bool mustRequestsWait;

    /// <summary>Raised with the number of open dialogs when one has opened or closed.</summary>
    public event Action<int> OnDialogStateUpdated = _ => { };
    public event Action OnDialogOpened = () => { };
    public event Action OnDialogClosed = () => { };

    /// <summary>Makes a popup manager on its own canvas, so that dialogs are drawn in front of the rest of the scene.</summary>
    public static PopupManager InFrontOf(Camera camera) => Canvas.InFrontOf(camera, layer: 2500).Object.Add<PopupManager>();

    /// <summary>The dialog that was opened last. Null if none is open.</summary>
    public BasePopup? Top => dialogs is [.., var top] ? top : null;

    protected override void Created()
    {
        scene = Object.FindAbove<IDialogScene>();
        MainContainer.PopupManager = this;
    }

    public bool IsAnyDialogActive() => dialogs.Count > 0;

    /// <summary>The number of waiting requests, not of open dialogs.</summary>
    public int CurrentDialogCount() => waitingRequests.Count;

    /// <summary>
    /// Opens the dialog that is registered under a path. The caller sets its properties in the same frame. After that, the dialog builds
    /// its parts and is drawn.
    /// </summary>
    public T ShowDialog<T>(string path, bool playWithSound = true) where T : BasePopup
    {
        var templates = Run.Get<Templates>();
        return ShowDialog<T>(parent => templates.Make(path, parent), playWithSound);
    }

    /// <param name="template">Makes the dialog as a child of the given object.</param>
    public T ShowDialog<T>(Func<SceneObject, SceneObject> template, bool playWithSound = true) where T : BasePopup
    {
        bool didRequestsWait = mustRequestsWait;
        LetRequestsWait(true);  // until the new dialog closes, requests for further dialogs wait
        if (playWithSound) PlayOpenSFX();
        try
        {
            var dialog = Make<T>(template);
            openedCount++;
            Push(dialog);
            return dialog;
        }
        catch
        {
            LetRequestsWait(didRequestsWait);  // the new dialog couldn't be opened
            throw;
        }
    }

    /// <summary>Decides whether requests for further dialogs wait, as they do while a dialog is open.</summary>
    void LetRequestsWait(bool mustWait)
    {
        mustRequestsWait = mustWait;
        scene?.OnDialogOpenedOrClosed(hasOpened: mustWait);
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
        Top?.OnPanelShownInTop();  // tells the dialog that was on top until now that it is covered
        dialogs.Add(dialog);
        if (dialog.ShowsCoinBalance) coinBalance ??= CoinBalance.Over(this, Object.Find<Canvas>()!);
        OnDialogStateUpdated(dialogs.Count);
        OnDialogOpened();
    }

    /// <summary>Finds the open dialog of exactly this type. If there are several, it is the one that was opened last.</summary>
    public bool TryToGetPopup<T>(out T? popup) where T : BasePopup
    {
        popup = (T?)dialogs.FindLast(d => d.GetType() == typeof(T));
        return popup != null;
    }

    /// <summary>
    /// Calls back when it may open a dialog: at once if none is open, otherwise after the open dialog and all earlier requests.
    /// </summary>
    public void RequestPopup(Action? callback) => CallNowOrEnqueue(callback, "Enqueued requested popup...", waitingRequests.AddLast);

    /// <summary>
    /// Opens the dialog that is registered under a path: at once if none is open, otherwise after the open dialog and all earlier requests.
    /// </summary>
    /// <param name="configure">Called with the open dialog, to set its properties.</param>
    public void RequestDialog<T>(string path, Action<T>? configure = null) where T : BasePopup => RequestPopup(() =>
    {
        var dialog = ShowDialog<T>(path);
        configure?.Invoke(dialog);
    });

    /// <summary>Like <see cref="RequestPopup"/>, but before all waiting requests.</summary>
    public void RequestPopupForced(Action? callback) =>
        CallNowOrEnqueue(callback, "Force Enqueued requested popup...", waitingRequests.AddFirst);

    /// <param name="enqueue">Adds the callback at the start or at the end of the waiting requests.</param>
    void CallNowOrEnqueue(Action? callback, string logText, Func<Action, LinkedListNode<Action>> enqueue)
    {
        if (callback == null) return;
        if (!mustRequestsWait)
        {
            callback();
            return;
        }
        enqueue(callback);
        Run.Note(logText);
    }

    /// <summary>
    /// Keeps waiting requests in the queue until this dialog has closed. Otherwise, as soon as a dialog above this one closes, the next
    /// requested dialog would open over it.
    /// </summary>
    public void PausePopupQueue(BasePopup dialog) => dialogsPausingQueue.Add(dialog);

    /// <summary>Ends the pause before the dialog has closed. The next request opens when any dialog closes.</summary>
    public void ResumePopupQueue(BasePopup dialog) => dialogsPausingQueue.Remove(dialog);

    /// <summary>Closes the top dialog without animation.</summary>
    public void RemoveLastDialog() => RemoveDialog(Top);

    /// <summary>
    /// Closes a dialog without animation. If it was on top, the next requested dialog opens. Otherwise that one waits until the top dialog
    /// closes.
    /// </summary>
    public void RemoveDialog(BasePopup? popup)
    {
        if (popup == null || !dialogs.Contains(popup)) return;
        bool wasTop = popup == Top;
        dialogs.Remove(popup);
        dialogsPausingQueue.Remove(popup);
        popup.OnClosed();
        popup.Object.Destroy();
        Run.Note($"Removed dialog: {popup.GetType().Name}");
        scene?.OnDialogOpenedOrClosed(hasOpened: false);
        OnDialogStateUpdated(dialogs.Count);
        OnDialogClosed();
        if (!wasTop) return;
        Top?.OnTopPanelRemoved();
        ShowNextRequested();
    }

    /// <summary>
    /// Calls the waiting requests until one of them opens a dialog. A request may decide to open none. Then the next one is called at once,
    /// because no dialog will close later to continue the queue.
    /// </summary>
    void ShowNextRequested()
    {
        if (dialogsPausingQueue.Count > 0) return;
        long openedBefore = openedCount;
        while (waitingRequests.First is { } next && openedCount == openedBefore)
        {
            waitingRequests.RemoveFirst();
            try { next.Value(); }
            catch (Exception e) { Run.Report(e, "a requested dialog"); }
        }
        if (openedCount != openedBefore) return;
        mustRequestsWait = false;
        scene?.OnPopupQueueEmpty();
    }

    /// <summary>Removes all dialogs and requests at once, for example before another scene opens.</summary>
    public void RemoveAllDialogs()
    {
        foreach (var dialog in dialogs) dialog.Object.Destroy();
        dialogs.Clear();
        dialogsPausingQueue.Clear();
        waitingRequests.Clear();
        mustRequestsWait = false;
        scene?.OnDialogOpenedOrClosed(hasOpened: false);
        scene?.OnPopupQueueEmpty();
        OnDialogStateUpdated(0);  // the number of open dialogs
        OnDialogClosed();
    }

    /// <summary>Disables the back key until <see cref="DecreaseBackLocker"/> has been called as often as this method.</summary>
    public void IncreaseBackLocker() => backLockCount++;
    public void DecreaseBackLocker() => backLockCount = Math.Max(0, backLockCount - 1);

    protected override void Frame()
    {
        if (Run.Get<Keys>().WentDown(EditKey.Back)) OnBackKey();
        if (Run.Get<Keys>().WentDown(EditKey.Enter) && Top is { IgnoresEnterKey: false } top) PressContinueButton(top);
    }

    /// <summary>
    /// The Enter key presses the button that just continues. It is found by its object's name, not by its text. Buttons that spend or
    /// delete something don't have these names.
    /// </summary>
    void PressContinueButton(BasePopup dialog)
    {
        var hand = new Hand(Run);
        var buttons = dialog.Object.FindAllBelow<TapArea>().Where(IsContinueButton).ToArray();
        if (buttons.Any(hand.TryTap)) Run.Get<Keys>().Consume(EditKey.Enter);
    }

    static bool IsContinueButton(TapArea area) => area.Object.Name is "go on" or "play" or "stay" or "take";

    void OnBackKey()
    {
        if (backLockCount > 0 || scene is { IsBackKeyLocked: true }) return;
        var top = Top;
        if (top == null) scene?.OnBackKeyWithoutDialog();
        else if (top.CanHandleBackButton()) top.CloseSelf();
    }
}
