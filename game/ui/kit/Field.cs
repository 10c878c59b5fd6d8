using System.Numerics;
using System.Text;
using Wemble.Host;

namespace Wemble.Ui;

/// <summary>A line to type in. A tap begins, Enter or a tap elsewhere ends.</summary>
public sealed class Field(Label shown, Component caret, string text, string hint) : Component
{
    const double BlinkSeconds = 1.06;

    readonly StringBuilder text = new(text);
    Label ruler = null!;
    Keys keys = null!;
    int at;
    double typedAt;
    bool isActive;

    public event Action<string> Changed = _ => { };

    /// <summary>Enter was pressed.</summary>
    public event Action<string> Done = _ => { };
    public int MostLetters { get; set; } = 40;

    public string Text
    {
        get => text.ToString();
        set
        {
            text.Clear().Append(value);
            at = text.Length;
            Show();
        }
    }

    protected override void Created()
    {
        keys = Run.Get<Keys>();
        at = text.Length;
        ruler = new SceneObject("ruler", Object).Add(new Label { Size = shown.Size, Alpha = 0 });
        this.AddTapArea().Tapped += Activate;
        Show();
    }

    public void Activate()
    {
        if (isActive) return;
        isActive = true;
        typedAt = Clock.Real;
        keys.BeginText(this);
        keys.Typed += Type;
        keys.Pressed += Press;
        Run.Get<Touch>().CameDown += LeaveForOther;
        Show();
    }

    public void Deactivate()
    {
        if (!isActive) return;
        isActive = false;
        keys.EndText(this);
        keys.Typed -= Type;
        keys.Pressed -= Press;
        Run.Get<Touch>().CameDown -= LeaveForOther;
        Show();
    }

    void LeaveForOther(Finger finger)
    {
        var away = Vector2.Abs(this.PlaceOf(finger)) * 2;
        var size = this.Seat().Size;
        if (away.X > size.X || away.Y > size.Y) Deactivate();
    }

    protected override void Disabled() => Deactivate();

    void Type(string letters)
    {
        var plain = string.Concat(letters.Where(c => !char.IsControl(c)));
        plain = plain[..Math.Min(plain.Length, Math.Max(0, MostLetters - text.Length))];
        text.Insert(at, plain);
        at += plain.Length;
        Edited();
    }

    void Press(EditKey key)
    {
        switch (key)
        {
            case EditKey.Backspace when at > 0: Remove(Before); break;
            case EditKey.Delete when at < text.Length: Remove(After); break;
            case EditKey.Left: Move(TextIsRightToLeft ? After : Before); break;
            case EditKey.Right: Move(TextIsRightToLeft ? Before : After); break;
            case EditKey.Home: Move(0); break;
            case EditKey.End: Move(text.Length); break;
            case EditKey.Copy: Run.Get<Device>().Clipboard = Text; break;
            case EditKey.Paste: Type(Run.Get<Device>().Clipboard); break;
            case EditKey.Back:
                keys.Take(key);  // the dialog around it stays open
                Deactivate();
                break;
            case EditKey.Enter:
                Deactivate();
                Done(Text);
                break;
        }
    }

    // Signs of two halves, such as emoji, go as one.
    int Before => Math.Max(0, at - (at > 1 && char.IsLowSurrogate(text[at - 1]) ? 2 : 1));
    int After => Math.Min(text.Length, at + (at < text.Length && char.IsHighSurrogate(text[at]) ? 2 : 1));

    void Remove(int to)
    {
        int start = Math.Min(at, to);
        text.Remove(start, Math.Abs(to - at));
        at = start;
        Edited();
    }

    void Move(int to)
    {
        at = to;
        typedAt = Clock.Real;
        PlaceCaret();
    }

    void Edited()
    {
        typedAt = Clock.Real;
        Show();
        Changed(Text);
    }

    void Show()
    {
        bool isHint = text.Length == 0 && !isActive;
        shown.Text = isHint ? hint : Text;
        shown.Alpha = isHint ? .55f : 1;
        PlaceCaret();
        if (Object.Find<Pane>() is { } pane) pane.Picture = Run.Get<Pictures>().Of(isActive ? "text-field-active" : "text-field");
    }

    protected override void LateFrame() =>
        caret.Object.Active = isActive && (Clock.Real - typedAt) % BlinkSeconds < BlinkSeconds / 2;

    bool TextIsRightToLeft
    {
        get
        {
            for (int i = 0; i < text.Length; i++)
                if (char.IsLetter(text[i])) return text[i] is >= '\u0590' and < '\u0900';
            return Run.Get<Reading>().RightToLeft;
        }
    }

    void PlaceCaret()
    {
        float before = WidthOf(Text[..at]), whole = WidthOf(Text);
        bool reversed = TextIsRightToLeft != Run.Get<Reading>().RightToLeft;
        caret.Seat().Offset = new(reversed ? whole - before : before, 0);
    }

    float WidthOf(string words)
    {
        if (words.Length == 0) return 0;
        ruler.Text = words;
        return ruler.Words.X;
    }
}
