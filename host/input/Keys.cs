namespace Wemble.Host;

/// <summary>Keys and typed text, as they come in a frame. While someone types, nobody else hears of any key but F12.</summary>
public sealed class Keys
{
    readonly Queue<Action> news = new();
    readonly HashSet<EditKey> down = [], held = [];
    ITypist? typist;

    public Keys(Run run) => run.ReadInput += Read;

    public event Action<EditKey> Pressed = _ => { };

    /// <summary>While there is one, it alone hears of keys but F12.</summary>
    public Action<EditKey>? Captor { get; set; }

    /// <summary>True in the one frame in which it goes down, and whenever the keyboard repeats it.</summary>
    public bool WentDown(EditKey key) => down.Contains(key);

    public bool IsHeld(EditKey key) => typist == null && held.Contains(key);

    /// <summary>-1, 0 or 1, by which of two keys is held or just went down.</summary>
    public int Way(EditKey less, EditKey more) => (IsHeld(more) || WentDown(more) ? 1 : 0) - (IsHeld(less) || WentDown(less) ? 1 : 0);

    /// <summary>Whoever heard of it keeps it from all who look for it in this frame.</summary>
    public void Take(EditKey key) => down.Remove(key);

    /// <summary>Down and up again.</summary>
    public void Press(EditKey key) => news.Enqueue(() => PressNow(key, stays: false));
    public void Hold(EditKey key) => news.Enqueue(() => PressNow(key, stays: true));
    public void Release(EditKey key) => news.Enqueue(() => held.Remove(key));

    /// <summary>The window lost the keyboard.</summary>
    public void ReleaseAll() => news.Enqueue(held.Clear);

    public void Type(string text) => news.Enqueue(() => typist?.Type(text));

    /// <summary>The window brings up what is needed to type (a keyboard on the screen, the choice of characters) while someone wants text.</summary>
    public bool WantsText => typist != null;

    public void BeginText(ITypist who)
    {
        if (typist != who) typist?.Deactivate();
        typist = who;
    }

    public void EndText(ITypist who)
    {
        if (typist == who) typist = null;
    }

    internal void Read()
    {
        down.Clear();
        while (news.TryDequeue(out var one)) one();
    }

    void PressNow(EditKey key, bool stays)
    {
        if ((Captor ?? (typist == null ? null : typist.Press)) is { } alone && key != EditKey.F12)
        {
            alone(key);
            return;
        }
        down.Add(key);
        if (stays) held.Add(key);
        Pressed(key);
    }
}
