using System.Numerics;
using SkiaSharp;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Ui;

/// <summary>
/// Explains something outside the board, the target: the screen gets dark except for a hole at the target, with a hand and a speech bubble
/// beside it. It lies in front of all dialogs, and closes together with the component that shows it.
/// <c>Spotlight.Show(this, words).Light(button).SetClickMode(SpotlightClick.ClosesOnTarget, OpenTasks);</c>
/// </summary>
public sealed class Spotlight : View
{
    const int LayerInFrontOfDialogs = 2800;
    const float Darkness = .7f, HoleMargin = 12, HoleCornerRadius = 40, BubbleWidth = 860;

    /// <summary>The distance between the hole and the bubble, if there is a hand between them, or only the bubble's tail.</summary>
    const float SpaceForHand = 150, SpaceForTail = 56;

    /// <summary>The pictures of the bubble's tail, by the direction in which it points.</summary>
    const string TailUp = "speech-tail-up", TailDown = "speech-tail-left";

    /// <summary>What the spotlights of a run share: the last one that was shown, and the frame in which one was last closed.</summary>
    sealed class SharedState
    {
        public Slot<Spotlight> Last;
        public long ClosedInFrame = -1;
    }

    readonly Component owner;

    /// <summary>For each target, the function that finds its hole. It returns null while the target isn't visible.</summary>
    readonly List<Func<SKRect?>> holeFinders = [];
    readonly List<Rim> rims = [];

    /// <summary>The dark sheet with holes, and an invisible sheet without holes that keeps clicks from the target.</summary>
    readonly Shade sheet = new() { Colour = new(0xFF1C1236), Alpha = 0 }, targetBlocker = new() { Colour = default };

    /// <summary>The area in which a click closes the spotlight.</summary>
    readonly TapArea closeArea = new();
    Component? bubble;
    Sprite hand = null!, tail = null!;
    Tween? appearing;
    float bubbleScale;

    /// <summary>Moves between 0 and 1 all the time. The hand moves to and fro with it.</summary>
    float handSwing;
    double shownAt;

    Spotlight(Component owner) => this.owner = owner;

    /// <summary>The spotlight that is visible now. Null if there is none.</summary>
    public static Spotlight? Shown
    {
        get
        {
            var last = Run.Current.Get<SharedState>().Last.Value;
            return last is { Object.ActiveInTree: true } ? last : null;
        }
    }

    /// <summary>Makes the content of the bubble. Null: there is no bubble. Set it in the frame in which the spotlight is shown.</summary>
    public Func<Component>? Content { get; set; }

    public SpotlightClick ClickMode { get; set; }

    /// <summary>Called after a click has closed the spotlight.</summary>
    public Action? Clicked { get; set; }

    /// <summary>Whether a hand points to the target. Null: only if the player has to click the target.</summary>
    public bool? HasHand { get; set; }

    /// <summary>
    /// How long clicks are ignored after the spotlight has appeared. Otherwise a click that was meant for something else would close it
    /// before the player has read it.
    /// </summary>
    public double IgnoreClicksSeconds { get; set; } = .1;

    /// <param name="owner">Any component of the scene, such as the dialog that is explained. The spotlight closes when it is gone.</param>
    public static Spotlight Show(Component owner, string words = "")
    {
        var camera = owner.Object.FindAbove<Canvas>()?.Camera ?? Camera.Showing(owner.Object);
        var spotlight = new Spotlight(owner) { Content = words == "" ? null : () => Speech(words).Sized(40) };
        return Canvas.InFrontOf(camera, LayerInFrontOfDialogs).Open(spotlight);
    }

    /// <summary>Lights a part of a screen. If there are several targets, the hand and the bubble stand at the first one.</summary>
    public Spotlight Light(Component target) => Light(() => target);

    /// <summary>Lights a part that may be replaced, or that doesn't exist yet. The function is called in every frame.</summary>
    public Spotlight Light(Func<Component?> findTarget) => AddHole(() =>
    {
        if (findTarget().OrNullIfGone() is not { Object.ActiveInTree: true } target) return null;
        var half = new Vector3(target.Layout().Size / 2, 0);
        return HoleBetween(ToSheet(target.Object.ToWorld(-half)), ToSheet(target.Object.ToWorld(half)));
    });

    /// <summary>Lights an area on the map.</summary>
    /// <param name="size">The size in units of the world.</param>
    public Spotlight Light(Func<Vector3> middle, Vector2 size) => AddHole(() =>
    {
        var half = size / 2 / Canvas.Object.Scale.X;  // in pixels of the sheet
        return HoleBetween(ToSheet(middle()) - half, ToSheet(middle()) + half);
    });

    /// <summary>Sets which clicks close the spotlight.</summary>
    /// <param name="clicked">Called after such a click.</param>
    public Spotlight SetClickMode(SpotlightClick clickMode, Action? clicked = null)
    {
        ClickMode = clickMode;
        Clicked = clicked;
        return this;
    }

    /// <summary>A pixel of the screen that the player could click to go on. For bots and tests.</summary>
    public Vector2 PlaceToClick
    {
        get
        {
            var middle = FirstHole is { } hole ? PositionOf(hole.MidX, hole.MidY) : default;
            return Canvas.Camera.ToPixel(Object.ToWorld(middle));
        }
    }

    public override void Close()
    {
        if (IsGone) return;
        Run.Get<SharedState>().ClosedInFrame = Clock.Frame;
        Canvas.Object.Destroy();
    }

    Canvas Canvas => Object.FindAbove<Canvas>()!;

    /// <summary>The hole at the first visible target. Null if no target is visible.</summary>
    SKRect? FirstHole => sheet.Holes is [var first, ..] ? first.Area : null;
    bool IgnoresClicksNow => Clock.Real - shownAt < IgnoreClicksSeconds;

    /// <summary>
    /// The <see cref="ClickMode"/>, but if the target isn't visible, any click closes the spotlight. Otherwise the player would be stuck in
    /// front of a dark screen.
    /// </summary>
    SpotlightClick CurrentClickMode =>
        ClickMode != SpotlightClick.Ignored && FirstHole == null ? SpotlightClick.ClosesAnywhere : ClickMode;

    Spotlight AddHole(Func<SKRect?> findHole)
    {
        holeFinders.Add(findHole);
        rims.Add(new SceneObject("rim", sheet.Object).Add<Rim>());
        return this;
    }

    /// <summary>Turns a position in the world into one on the sheet, where y counts down.</summary>
    Vector2 ToSheet(Vector3 world)
    {
        var local = Object.ToLocal(world);
        return new(local.X, -local.Y);
    }

    /// <summary>The position of an object at this place of the sheet. Positions count upwards.</summary>
    static Vector3 PositionOf(float x, float y) => new(x, -y, 0);

    /// <summary>The hole for a target between two opposite corners, with a margin around it.</summary>
    static SKRect HoleBetween(Vector2 a, Vector2 b) =>
        SKRect.Inflate(new SKRect(a.X, a.Y, b.X, b.Y).Standardized, HoleMargin, HoleMargin);

    protected override void Created()
    {
        var behind = new SceneObject("sheet", Object);
        behind.Add(sheet);
        behind.Add(targetBlocker);
        new SceneObject("go on", behind).Add(closeArea).Tapped += OnClick;
        Inside.Add(new Block { Order = 1 });  // groups the bubble and the hand, and draws them in front of the sheet
        Object.Animate(0, 1, .5, share => handSwing = (float)share).With(Ease.InOutSine).Loop(-1, yoyo: true);
        // If another spotlight was closed in this frame, start dark, so that the screen doesn't flicker between two pages of a tutorial.
        if (Run.Get<SharedState>().ClosedInFrame == Clock.Frame) sheet.Alpha = Darkness;
        Appear(fadeSeconds: .3, bubbleAfter: .1);
    }

    protected override void Enabled()
    {
        Run.Get<SharedState>().Last.Value = this;
        Run.LayOut += PlaceParts;
        Run.Get<Keys>().Pressed += OnKeyPressed;
    }

    protected override void Disabled()
    {
        Run.LayOut -= PlaceParts;
        Run.Get<Keys>().Pressed -= OnKeyPressed;
    }

    /// <summary>Starts the animation in which the screen gets dark and the bubble pops up.</summary>
    /// <param name="bubbleAfter">The delay of the bubble in seconds.</param>
    internal Sequence Appear(double fadeSeconds, double bubbleAfter)
    {
        appearing?.Kill();
        shownAt = Clock.Real;
        bubbleScale = 0;
        var sequence = Object.Sequence()
            .At(0, Object.Animate(sheet.Alpha, Darkness, fadeSeconds, alpha => sheet.Alpha = (float)alpha).With(Ease.InSine))
            .At(bubbleAfter, Object.Animate(.4, 1, .2, scale => bubbleScale = (float)scale).With(Ease.OutBack));
        appearing = sequence;
        return sequence;
    }

    protected override Component Build()
    {
        bubble = Content == null ? null : Bubble(Content()).Holding(tail = Icon(TailUp).At(.5f, 0));
        return Layers(Layers(bubble).Wide(BubbleWidth), hand = Icon("hint-hand"));
    }

    protected override void Frame()
    {
        if (owner.IsGone) Close();
    }

    /// <summary>Keeps Escape, Enter and Space from the dialogs behind. Enter and Space close the spotlight if a click would.</summary>
    void OnKeyPressed(EditKey key)
    {
        if (IsGone || key is not (EditKey.Back or EditKey.Enter or EditKey.Space)) return;
        Run.Get<Keys>().Consume(key);
        if (key == EditKey.Back) return;
        if (CurrentClickMode is SpotlightClick.ClosesAnywhere or SpotlightClick.ClosesOnTarget) OnClick();
    }

    void OnClick()
    {
        if (IgnoresClicksNow) return;
        PlindoAudio.Play(AudioLibrary.BUTTON_NORMAL);
        Close();
        Clicked?.Invoke();
    }

    /// <summary>
    /// Moves the holes, the hand and the bubble to the targets. Called in every frame after all screens are laid out, because the targets
    /// may have moved.
    /// </summary>
    void PlaceParts()
    {
        if (IsGone || hand == null) return;  // the hand is null until Build() has run
        var halfView = Canvas.Size / 2;
        var view = new SKRect(-halfView.X, -halfView.Y, halfView.X, halfView.Y);
        sheet.Holes.Clear();
        float rimAlpha = sheet.Alpha / Darkness;  // the rims fade in together with the dark sheet, up to 1
        for (int i = 0; i < holeFinders.Count; i++)
        {
            var hole = holeFinders[i]();
            if (hole is { } area && !view.Contains(area.MidX, area.MidY)) hole = null;  // it lies outside the screen
            if (hole != null) sheet.Holes.Add((hole.Value, HoleCornerRadius));
            rims[i].Show(hole, rimAlpha);
        }

        var clickMode = CurrentClickMode;
        bool clicksReachTarget = clickMode == SpotlightClick.GoesToTarget && !IgnoresClicksNow;
        targetBlocker.On = !clicksReachTarget;

        // A click closes the spotlight either anywhere on the screen, or only on the target.
        closeArea.On = clickMode is SpotlightClick.ClosesAnywhere or SpotlightClick.ClosesOnTarget;
        var clickable = clickMode == SpotlightClick.ClosesAnywhere ? view : FirstHole ?? default;
        closeArea.Size = new(clickable.Width, clickable.Height);
        closeArea.Middle = new(clickable.MidX, clickable.MidY);

        // The hand and the bubble stand below a hole in the upper half of the screen, and above one in the lower half.
        bool isHoleInLowerHalf = FirstHole is { MidY: > 0 };
        bool isBelowHole = !isHoleInLowerHalf;
        bool hasToClickTarget = clickMode is SpotlightClick.ClosesOnTarget or SpotlightClick.GoesToTarget;
        bool showsHand = FirstHole != null && (HasHand ?? hasToClickTarget);
        PlaceHand(showsHand, isBelowHole);
        if (bubble != null) PlaceBubble(bubble, halfView, showsHand, isBelowHole);
    }

    void PlaceHand(bool isVisible, bool isBelowHole)
    {
        bool hasBubbleAppeared = bubbleScale > 0;  // the hand appears together with the bubble
        hand.Alpha = isVisible && hasBubbleAppeared ? 1 : 0;
        if (FirstHole is not { } hole) return;
        // How far the fingertip reaches into the hole: a third of its height, but at most 50 pixels. It moves to and fro by 30 pixels.
        float overlap = Math.Min(hole.Height / 3, 50) - handSwing * 30;
        hand.Picture = Run.Get<Pictures>().Of(isBelowHole ? "hint-hand" : "hint-hand-down");
        hand.Pivot = null;  // the picture's own anchor: the fingertip
        hand.Object.Scale = new(1.25f, 1.25f, 1);
        float fingertipY = isBelowHole ? hole.Bottom - overlap : hole.Top + overlap;
        hand.Object.Position = PositionOf(hole.MidX, fingertipY);
    }

    /// <summary>
    /// Places the bubble below or above the hole. If there isn't enough space, it stands beside a narrow hole, or covers a part of a wide
    /// one. Without a hole it stands in the middle of the screen.
    /// </summary>
    void PlaceBubble(Component bubble, Vector2 halfView, bool showsHand, bool isBelowHole)
    {
        var half = bubble.Layout().Size / 2;
        var maxDistanceFromCentre = Vector2.Max(default, halfView - half - new Vector2(Theme.Margin));  // so that it stays on the screen
        Vector2 bubbleMiddle = default;  // (0, 0) is the middle of the screen, and y counts downwards
        tail.Alpha = 0;
        if (FirstHole is { } hole)
        {
            float distanceFromHole = half.Y + (showsHand ? SpaceForHand : SpaceForTail);
            bubbleMiddle = new(hole.MidX, isBelowHole ? hole.Bottom + distanceFromHole : hole.Top - distanceFromHole);
            bool fits = Math.Abs(bubbleMiddle.Y) <= maxDistanceFromCentre.Y;
            bool isHoleNarrow = hole.Width < halfView.X;
            if (!fits && isHoleNarrow)
            {
                bool hasMoreSpaceOnLeft = hole.MidX > 0;
                float x = hasMoreSpaceOnLeft ? hole.Left - half.X - Theme.Gap : hole.Right + half.X + Theme.Gap;
                bubbleMiddle = new(x, hole.MidY);
            }
            // Keep the bubble on the screen, even if the bubble then covers a part of the hole.
            bubbleMiddle = Vector2.Clamp(bubbleMiddle, -maxDistanceFromCentre, maxDistanceFromCentre);
            PlaceTail(half, distanceToHole: hole.MidX - bubbleMiddle.X, isBelowHole);
            if (fits && !showsHand) tail.Alpha = 1;
        }
        bubble.Object.Position = PositionOf(bubbleMiddle.X, bubbleMiddle.Y);
        bubble.Object.Scale = new(bubbleScale, bubbleScale, 1);
    }

    /// <summary>Places the tail at the bubble's edge, so that it points to the hole.</summary>
    /// <param name="halfBubble">Half the size of the bubble.</param>
    /// <param name="distanceToHole">How far the hole is to the right of the bubble's middle.</param>
    void PlaceTail(Vector2 halfBubble, float distanceToHole, bool isBelowHole)
    {
        float maxX = Math.Max(0, halfBubble.X - 80);  // further out are the bubble's round corners
        float x = Math.Clamp(distanceToHole, -maxX, maxX);
        float upperEdge = -halfBubble.Y - 14, lowerEdge = halfBubble.Y + 17;
        tail.Picture = Run.Get<Pictures>().Of(isBelowHole ? TailUp : TailDown);
        tail.Object.Position = PositionOf(x, isBelowHole ? upperEdge : lowerEdge);
    }

    /// <summary>The bright line around a hole: a rectangle with round corners.</summary>
    sealed class Rim : Drawable
    {
        Shape? shape;
        Vector2 halfSize;

        /// <summary>Shows the line around a hole. If there is no hole, the line is hidden.</summary>
        public void Show(SKRect? hole, float alpha)
        {
            Alpha = hole == null ? 0 : alpha;
            if (hole is not { } area) return;
            Object.Position = PositionOf(area.MidX, area.MidY);
            var half = new Vector2(area.Width, area.Height) / 2;
            bool hasSameSize = shape != null && Vector2.Distance(half, halfSize) < .5f;
            if (hasSameSize) return;
            halfSize = half;
            shape = new([[-half, new(half.X, -half.Y), half, new(-half.X, half.Y)]], HoleCornerRadius);
        }

        protected override void Paint(Painter p)
        {
            if (shape != null) p.DrawOutline(shape, new(0xFFFFF6B8), 7);
        }
    }
}
