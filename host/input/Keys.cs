namespace Wemble.Host;

/// <summary>Keys and typed text, as they come in a frame.</summary>
public sealed class Keys
{
    readonly Queue<(EditKey Key, string Text)> news = new();
    readonly HashSet<EditKey> down = [];
    object? typist;

    public Keys(Run run) => run.ReadInput += Read;

    public event Action<EditKey> Pressed = _ => { };
    public event Action<string> Typed = _ => { };

    /// <summary>True in the one frame in which it goes down.</summary>
    public bool WentDown(EditKey key) => down.Contains(key);

    /// <summary>Whoever heard of it keeps it from all who look for it in this frame.</summary>
    public void Take(EditKey key) => down.Remove(key);

    public void Press(EditKey key) => news.Enqueue((key, ""));
    public void Type(string text) => news.Enqueue((default, text));

    /// <summary>The window brings up what is needed to type (a keyboard on the screen, the choice of characters) while someone wants text.</summary>
    public bool WantsText => typist != null;
    public void BeginText(object who) => typist = who;

    public void EndText(object who)
    {
        if (typist == who) typist = null;
    }

    internal void Read()
    {
        down.Clear();
        while (news.TryDequeue(out var one))
        {
            if (one.Text.Length > 0) Typed(one.Text);
            else
            {
                down.Add(one.Key);
                Pressed(one.Key);
            }
        }
    }
}
