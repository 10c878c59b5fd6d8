using System.Numerics;
using SkiaSharp;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Ui;

/// <summary>
/// A lesson outside the board, in front of all dialogs: everything is dark but what it speaks of, with a hand and a bubble.
/// <c>Spotlight.Show(this, words).Light(button).Until(SpotlightClick.ClosesOnTarget, OpenTasks);</c> It ends with who showed it.
/// </summary>
public sealed class Spotlight : View
{
    const int InFrontOfDialogs = 2800;
    const float Dark = .7f, Air = 12, Round = 40, BubbleWidth = 860, HandRoom = 150, TailRoom = 56;

    sealed class State
    {
        public Slot<Spotlight> Last;
        public long ClosedInFrame = -1;
    }

    readonly Component owner;
    readonly List<Func<SKRect?>> targets = [];
    readonly List<Rim> rims = [];
    readonly Shade sheet = new() { Colour = new(0xFF1C1236), Alpha = 0 }, guard = new() { Colour = default };
    readonly TapArea click = new();
    Component? bubble;
    Sprite hand = null!, tail = null!;
    Tween? appearing;
    float bubbleScale, swing;
    double shownAt;

    Spotlight(Component owner) => this.owner = owner;

    /// <summary>The one that is seen now, if any.</summary>
    public static Spotlight? Shown => Run.Current.Get<State>().Last.Value is { Object.ActiveInTree: true } last ? last : null;

    /// <summary>What stands in the bubble; null: no bubble. Set in the frame in which it is shown.</summary>
    public Func<Component>? Content { get; set; }

    public SpotlightClick ClickMode { get; set; }
    public Action? Clicked { get; set; }

    /// <summary>Null: where the lit thing is to be clicked.</summary>
    public bool? HasHand { get; set; }

    /// <summary>So long no click counts, lest one meant for something else ends it unread.</summary>
    public double IgnoreClicksSeconds { get; set; } = .1;

    /// <param name="owner">Anything in the scene, such as the dialog that is explained.</param>
    public static Spotlight Show(Component owner, string words = "")
    {
        var camera = owner.Object.FindAbove<Canvas>()?.Camera ?? Camera.Showing(owner.Object);
        var made = new Spotlight(owner) { Content = words == "" ? null : () => Speech(words).Sized(40) };
        return Canvas.InFrontOf(camera, InFrontOfDialogs).Open(made);
    }

    /// <summary>Lights a part of a screen; hand and bubble go to the first thing that is lit.</summary>
    public Spotlight Light(Component part) => Light(() => part);

    /// <summary>For a part that is built anew, or comes later.</summary>
    public Spotlight Light(Func<Component?> part) => AddHole(() =>
    {
        if (part().OrNullIfGone() is not { Object.ActiveInTree: true } lit) return null;
        var half = new Vector3(lit.Seat().Size / 2, 0);
        return Around(Flat(lit.Object.ToWorld(-half)), Flat(lit.Object.ToWorld(half)));
    });

    /// <summary>Lights a thing on the map.</summary>
    /// <param name="size">As the camera sees it, in the world's units.</param>
    public Spotlight Light(Func<Vector3> middle, Vector2 size) => AddHole(() =>
    {
        var half = size / 2 / Canvas.Object.Scale.X;
        return Around(Flat(middle()) - half, Flat(middle()) + half);
    });

    /// <summary>A click that counts closes it, then tells.</summary>
    public Spotlight Until(SpotlightClick counts, Action? clicked = null)
    {
        (ClickMode, Clicked) = (counts, clicked);
        return this;
    }

    /// <summary>A pixel of the screen where a player would click.</summary>
    public Vector2 PlaceToClick => Canvas.Camera.ToPixel(Object.ToWorld(Hole is { } hole ? new(hole.MidX, -hole.MidY, 0) : default));

    public override void Close()
    {
        if (IsGone) return;
        Run.Get<State>().ClosedInFrame = Clock.Frame;
        Canvas.Object.Destroy();
    }

    Canvas Canvas => Object.FindAbove<Canvas>()!;
    SKRect? Hole => sheet.Holes is [var first, ..] ? first.Area : null;
    bool IsDeaf => Clock.Real - shownAt < IgnoreClicksSeconds;

    /// <summary>When what should be clicked is not in sight, any click will do: a lesson is never a dark screen without a way out.</summary>
    SpotlightClick CurrentClickMode => ClickMode != SpotlightClick.Ignored && Hole == null ? SpotlightClick.ClosesAnywhere : ClickMode;

    Spotlight AddHole(Func<SKRect?> target)
    {
        targets.Add(target);
        rims.Add(new SceneObject("rim", sheet.Object).Add<Rim>());
        return this;
    }

    Vector2 Flat(Vector3 world) => Object.ToLocal(world) is var at ? new(at.X, -at.Y) : default;

    static SKRect Around(Vector2 a, Vector2 b) => SKRect.Inflate(new SKRect(a.X, a.Y, b.X, b.Y).Standardized, Air, Air);

    protected override void Created()
    {
        var behind = new SceneObject("sheet", Object);
        behind.Add(sheet);
        behind.Add(guard);
        new SceneObject("go on", behind).Add(click).Tapped += Click;
        Inside.Add(new Block { Order = 1 });
        Object.Value(0, 1, .5, share => swing = (float)share).With(Ease.InOutSine).Loop(-1, yoyo: true);
        // From one page to the next it stays dark.
        if (Run.Get<State>().ClosedInFrame == Clock.Frame) sheet.Alpha = Dark;
        Appear(fadeSeconds: .3, bubbleAt: .1);
    }

    protected override void Enabled()
    {
        Run.Get<State>().Last.Value = this;
        Run.LayOut += Follow;
        Run.Get<Keys>().Pressed += Press;
    }

    protected override void Disabled()
    {
        Run.LayOut -= Follow;
        Run.Get<Keys>().Pressed -= Press;
    }

    internal Sequence Appear(double fadeSeconds, double bubbleAt)
    {
        appearing?.Kill();
        (shownAt, bubbleScale) = (Clock.Real, 0);
        var sequence = Object.Sequence()
            .At(0, Object.Value(sheet.Alpha, Dark, fadeSeconds, alpha => sheet.Alpha = (float)alpha).With(Ease.InSine))
            .At(bubbleAt, Object.Value(.4, 1, .2, scale => bubbleScale = (float)scale).With(Ease.OutBack));
        appearing = sequence;
        return sequence;
    }

    protected override Component Build()
    {
        bubble = Content == null ? null : Bubble(Content()).Holding(tail = Icon("speech-tail-up").At(.5f, 0));
        return Layers(Layers(bubble).Wide(BubbleWidth), hand = Icon("hint-hand"));
    }

    protected override void Frame()
    {
        if (owner.IsGone) Close();
    }

    /// <summary>Nothing behind it hears these keys.</summary>
    void Press(EditKey key)
    {
        if (IsGone || key is not (EditKey.Back or EditKey.Enter or EditKey.Space)) return;
        Run.Get<Keys>().Take(key);
        if (key != EditKey.Back && CurrentClickMode is SpotlightClick.ClosesAnywhere or SpotlightClick.ClosesOnTarget) Click();
    }

    void Click()
    {
        if (IsDeaf) return;
        PlindoAudio.Play(AudioLibrary.BUTTON_NORMAL);
        Close();
        Clicked?.Invoke();
    }

    /// <summary>After the layout of all screens, its own too.</summary>
    void Follow()
    {
        if (IsGone || hand == null) return;
        var half = Canvas.Size / 2;
        var view = new SKRect(-half.X, -half.Y, half.X, half.Y);
        sheet.Holes.Clear();
        for (int i = 0; i < targets.Count; i++)
        {
            var area = targets[i]() is { } lit && view.Contains(lit.MidX, lit.MidY) ? lit : (SKRect?)null;
            if (area != null) sheet.Holes.Add((area.Value, Round));
            rims[i].Show(area, sheet.Alpha / Dark);
        }
        var counts = CurrentClickMode;
        var clickable = counts == SpotlightClick.ClosesAnywhere ? view : Hole ?? default;
        guard.On = counts != SpotlightClick.GoesToTarget || IsDeaf;
        click.On = counts is SpotlightClick.ClosesAnywhere or SpotlightClick.ClosesOnTarget;
        (click.Size, click.Middle) = (new(clickable.Width, clickable.Height), new(clickable.MidX, clickable.MidY));

        bool isBelow = Hole is not { MidY: > 0 }, hasHand = Hole != null && (HasHand ?? counts is SpotlightClick.ClosesOnTarget or SpotlightClick.GoesToTarget);
        PlaceHand(hasHand, isBelow);
        if (bubble != null) PlaceBubble(bubble, half, hasHand, isBelow);
    }

    void PlaceHand(bool isSeen, bool isBelow)
    {
        hand.Alpha = isSeen && bubbleScale > 0 ? 1 : 0;
        if (Hole is not { } hole) return;
        float inward = Math.Min(hole.Height / 3, 50) - swing * 30;
        hand.Picture = Run.Get<Pictures>().Of(isBelow ? "hint-hand" : "hint-hand-down");
        hand.Pivot = null;  // its fingertip
        hand.Object.Scale = new(1.25f, 1.25f, 1);
        hand.Object.Position = new(hole.MidX, -(isBelow ? hole.Bottom - inward : hole.Top + inward), 0);
    }

    /// <summary>Towards the middle of the screen: above or below the hole, and beside one that is too high for that.</summary>
    void PlaceBubble(Component bubble, Vector2 view, bool hasHand, bool isBelow)
    {
        Vector2 half = bubble.Seat().Size / 2, most = Vector2.Max(default, view - half - new Vector2(Theme.Margin)), at = default;
        tail.Alpha = 0;
        if (Hole is { } hole)
        {
            float away = half.Y + (hasHand ? HandRoom : TailRoom);
            at = new(hole.MidX, isBelow ? hole.Bottom + away : hole.Top - away);
            if (Math.Abs(at.Y) <= most.Y) tail.Alpha = hasHand ? 0 : 1;
            else if (hole.Width < view.X) at = new(hole.MidX > 0 ? hole.Left - half.X - Theme.Gap : hole.Right + half.X + Theme.Gap, hole.MidY);
            at = Vector2.Clamp(at, -most, most);
            float reach = Math.Max(0, half.X - 80);
            tail.Picture = Run.Get<Pictures>().Of(isBelow ? "speech-tail-up" : "speech-tail-left");
            tail.Object.Position = new(Math.Clamp(hole.MidX - at.X, -reach, reach), isBelow ? half.Y + 14 : -half.Y - 17, 0);
        }
        bubble.Object.Position = new(at.X, -at.Y, 0);
        bubble.Object.Scale = new(bubbleScale, bubbleScale, 1);
    }

    /// <summary>The bright line around a hole.</summary>
    sealed class Rim : Drawable
    {
        Shape? shape;
        Vector2 half;

        public void Show(SKRect? around, float alpha)
        {
            Alpha = around == null ? 0 : alpha;
            if (around is not { } area) return;
            Object.Position = new(area.MidX, -area.MidY, 0);
            var now = new Vector2(area.Width, area.Height) / 2;
            if (shape != null && Vector2.Distance(now, half) < .5f) return;
            half = now;
            shape = new([[-half, new(half.X, -half.Y), half, new(-half.X, half.Y)]], Round);
        }

        protected override void Paint(Painter p)
        {
            if (shape != null) p.Line(shape, new(0xFFFFF6B8), 7);
        }
    }
}
