using System.Globalization;
using System.Numerics;
using SkiaSharp;

namespace Wemble.Ui;

/// <summary>A line to type in. A tap begins, Enter or a tap elsewhere ends, Tab leads to the next. A long text moves with the caret.</summary>
public sealed class Field(string text, string hint) : Component, ITypist, IMeasured
{
    const double BlinkSeconds = 1.06;
    const float CaretWidth = 4, CaretHeight = 46, Air = 6;

    readonly Label shown = new() { IsWrittenByOthers = true, Pivot = new(0, .5f), Size = Theme.Body, Colour = Theme.Ink };
    readonly Label hinted = new() { Text = hint, ShrinkToFit = true, Side = Side.Start, Size = Theme.Body, Colour = Theme.Ink, Alpha = .55f };
    readonly Mark caret = new(Theme.Ink), selection = new(new(0x552CC0BB));
    readonly Block window = new();
    string text = TextFromOthers.Clean(text);
    float[]? carets;
    float left;
    int at;
    double typedAt;
    bool isAllChosen, isHidden;

    public event Action<string> Changed = _ => { };

    /// <summary>Enter was pressed.</summary>
    public event Action<string> Submitted = _ => { };

    /// <summary>Every key that it gets, before it acts on it: nobody else hears of them meanwhile.</summary>
    public event Action<EditKey> KeyPressed = _ => { };
    public int MaxLetters { get; set; } = 40;
    public bool IsActive { get; private set; }

    /// <summary>A password: dots are shown, and it can't be copied.</summary>
    public bool IsHidden
    {
        get => isHidden;
        set
        {
            isHidden = value;
            Show();
        }
    }

    public string Text
    {
        get => text;
        set
        {
            text = TextFromOthers.Clean(value);
            (at, isAllChosen) = (text.Length, false);
            Show();
        }
    }

    protected override void Created()
    {
        at = text.Length;
        var inside = new SceneObject("line", Object);
        inside.Add(window);
        foreach (var seen in (Drawable[])[selection, shown, hinted, caret]) new SceneObject("mark", inside).Add(seen);
        var area = this.AddTapArea();
        area.Pressed += PutCaretUnder;
        area.Tapped += Activate;
        Show();
    }

    protected override void Disabled() => Deactivate();

    public void Activate()
    {
        if (IsActive) return;
        IsActive = true;
        typedAt = Clock.Real;
        Run.Get<Keys>().BeginText(this);
        Run.Get<Touch>().CameDown += LeaveForOther;
        Show();
    }

    /// <summary>Typing then replaces the text.</summary>
    public void ActivateToReplace()
    {
        Activate();
        isAllChosen = text.Length > 0;
    }

    public void Deactivate()
    {
        if (!IsActive) return;
        IsActive = isAllChosen = false;
        Run.Get<Keys>().EndText(this);
        Run.Get<Touch>().CameDown -= LeaveForOther;
        Show();
    }

    void LeaveForOther(Finger finger)
    {
        var away = Vector2.Abs(this.PlaceOf(finger)) * 2;
        var size = this.Seat().Size;
        if (away.X > size.X || away.Y > size.Y) Deactivate();
    }

    void PutCaretUnder(Finger finger)
    {
        if (!IsActive) return;
        float x = this.PlaceOf(finger).X - left;
        Move(Stops.MinBy(stop => Math.Abs(CaretAt(stop) - x)));
    }

    void ITypist.Type(string letters) => Type(letters);

    void Type(string letters)
    {
        if (isAllChosen) (text, at) = ("", 0);
        string plain = TextFromOthers.Clean(letters.Trim('\r', '\n'));
        int count = Math.Clamp(MaxLetters - text.Length, 0, plain.Length);
        if (count > 0 && char.IsHighSurrogate(plain[count - 1])) count--;
        text = text.Insert(at, plain[..count]);
        at += count;
        Edited();
    }

    void ITypist.Press(EditKey key)
    {
        KeyPressed(key);
        switch (key)
        {
            case EditKey.Backspace or EditKey.Delete when isAllChosen: Type(""); break;
            case EditKey.Backspace when at > 0: Remove(Before); break;
            case EditKey.Delete when at < text.Length: Remove(After); break;
            case EditKey.Left: Move(shown.IsRightToLeft ? After : Before); break;
            case EditKey.Right: Move(shown.IsRightToLeft ? Before : After); break;
            case EditKey.Home: Move(0); break;
            case EditKey.End: Move(text.Length); break;
            case EditKey.SelectAll: ActivateToReplace(); break;
            case EditKey.Copy when !isHidden: Run.Get<Device>().Clipboard = text; break;
            case EditKey.Cut when !isHidden && isAllChosen:
                Run.Get<Device>().Clipboard = text;
                Type("");
                break;
            case EditKey.Paste: Type(Run.Get<Device>().Clipboard); break;
            case EditKey.Tab: Next.Activate(); break;
            case EditKey.Back: Deactivate(); break;
            case EditKey.Enter:
                Deactivate();
                Submitted(text);
                break;
        }
    }

    /// <summary>In the same dialog; after the last comes the first.</summary>
    Field Next
    {
        get
        {
            var around = Object.FindAbove<BasePopup>()?.Object ?? Object.FindAbove<Canvas>()!.Object;
            var fields = around.FindAllBelow<Field>().Where(other => other.Object.ActiveInTree).ToList();
            return fields[(fields.IndexOf(this) + 1) % fields.Count];
        }
    }

    /// <summary>Where the caret can stand: signs of several parts, such as emoji, go as one.</summary>
    int[] Stops => [.. StringInfo.ParseCombiningCharacters(text), text.Length];
    int Before => Stops.LastOrDefault(stop => stop < at);
    int After => Stops.FirstOrDefault(stop => stop > at, text.Length);

    void Remove(int to)
    {
        text = text.Remove(Math.Min(at, to), Math.Abs(to - at));
        at = Math.Min(at, to);
        Edited();
    }

    void Move(int to) => (at, typedAt, isAllChosen) = (to, Clock.Real, false);

    void Edited()
    {
        Move(at);
        Show();
        Changed(text);
    }

    void Show()
    {
        shown.Text = isHidden ? new('•', text.Length) : text;
        hinted.Text = text.Length == 0 && !IsActive ? hint : "";
        carets = null;
        if (Object.Find<Pane>() is { } pane) pane.Picture = Run.Get<Pictures>().Of(IsActive ? "text-field-active" : "text-field");
    }

    float CaretAt(int index) => (carets ??= shown.CaretPositions())[Math.Min(index, carets.Length - 1)];

    Vector2 IMeasured.Measure(AvailableSpace room) => default;

    void IMeasured.Arrange(Vector2 size)
    {
        float edge = size.X / 2, width = shown.TextSize.X, x = CaretAt(IsActive ? at : 0);
        if (width <= size.X) left = Run.Get<Reading>().RightToLeft && Object.FindAbove<Canvas>() is not { KeepsLeft: true } ? edge - width : -edge;
        else left = Math.Clamp(left, edge - width, -edge);
        left = Math.Clamp(left + x, -edge, edge) - x;

        window.ClipArea = new(-edge - Air, -size.Y / 2, edge + Air, size.Y / 2);
        hinted.Width = size.X;
        shown.Object.Position = new(left, 0, 0);
        caret.Span(left + x - CaretWidth / 2, IsActive && (Clock.Real - typedAt) % BlinkSeconds < BlinkSeconds / 2 ? CaretWidth : 0);
        selection.Span(left, isAllChosen ? width : 0);
    }

    sealed class Mark(SKColor colour) : Drawable
    {
        SKRect area;

        public void Span(float from, float width) => area = SKRect.Create(from, -CaretHeight / 2, width, CaretHeight);

        protected override void Paint(Painter p)
        {
            if (area.Width > 0) p.Area(area, colour, 2);
        }
    }
}
