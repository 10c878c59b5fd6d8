namespace Wemble.Host;

/// <summary>The keyboard. While the player types into a text field, the rest of the game gets no keys except F12.</summary>
public sealed class Keys
{
    /// <summary>What has happened since the last frame.</summary>
    readonly Queue<Action> events = new();
    readonly HashSet<EditKey> pressedInFrame = [], held = [];
    ITypist? activeField;

    public Keys(Run run) => run.ReadInput += HandleEvents;

    public event Action<EditKey> Pressed = _ => { };

    /// <summary>If this is set, it gets all keys except F12, and nothing else does.</summary>
    public Action<EditKey>? ExclusiveListener { get; set; }

    /// <summary>Whether the key was pressed in this frame. Most keys also count as pressed whenever the keyboard repeats them.</summary>
    public bool WentDown(EditKey key) => pressedInFrame.Contains(key);

    public bool IsHeld(EditKey key) => activeField == null && held.Contains(key);

    /// <summary>
    /// The direction of two opposite keys: 1 if <paramref name="more"/> is pressed, -1 for <paramref name="less"/>, 0 for none or both.
    /// </summary>
    public int DirectionOf(EditKey less, EditKey more)
    {
        int forward = IsHeld(more) || WentDown(more) ? 1 : 0;
        int backward = IsHeld(less) || WentDown(less) ? 1 : 0;
        return forward - backward;
    }

    /// <summary>Hides the key from everything else that looks for it in this frame. Call it after reacting to the key.</summary>
    public void Consume(EditKey key) => pressedInFrame.Remove(key);

    /// <summary>Presses and releases a key.</summary>
    public void Press(EditKey key) => events.Enqueue(() => PressNow(key, isHeld: false));
    public void Hold(EditKey key) => events.Enqueue(() => PressNow(key, isHeld: true));
    public void Release(EditKey key) => events.Enqueue(() => held.Remove(key));

    /// <summary>
    /// Counts all keys as released. Called when a film begins, and when the window loses the focus, because the game then gets no keys.
    /// </summary>
    public void ReleaseAll() => events.Enqueue(held.Clear);

    public void Type(string text) => events.Enqueue(() => activeField?.Type(text));

    /// <summary>
    /// Whether a text field is active. Then the window shows what the system needs for typing, such as a keyboard on the screen.
    /// </summary>
    public bool WantsText => activeField != null;

    public void BeginText(ITypist field)
    {
        if (activeField != field) activeField?.Deactivate();
        activeField = field;
    }

    public void EndText(ITypist field)
    {
        if (activeField == field) activeField = null;
    }

    /// <summary>Handles what has happened since the last call. Called in each frame, and by <see cref="Hand"/> at once.</summary>
    internal void HandleEvents()
    {
        pressedInFrame.Clear();
        while (events.TryDequeue(out var inputEvent)) inputEvent();
    }

    void PressNow(EditKey key, bool isHeld)
    {
        // A film or a text field may want all keys for itself, except F12, which opens the developers' panel.
        var onlyListener = ExclusiveListener;
        if (onlyListener == null && activeField != null) onlyListener = activeField.Press;
        if (onlyListener != null && key != EditKey.F12)
        {
            onlyListener(key);
            return;
        }
        pressedInFrame.Add(key);
        if (isHeld) held.Add(key);
        Pressed(key);
    }
}
