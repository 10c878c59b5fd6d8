using System.Numerics;
using SkiaSharp;

namespace Wemble.Host;

/// <summary>
/// Shows a part of some content that is higher than this box. The player scrolls with a finger, the wheel or the arrow keys. The box can
/// also scroll sideways. Here, "window" means the area of the box, not the game's window.
/// </summary>
public class ScrollBox : Box
{
    /// <summary>How fast the content slows down after the finger has let go.</summary>
    const float Friction = 4;

    /// <summary>How fast the content returns after it was dragged past an end.</summary>
    const float SpringBack = 12;

    /// <summary>How far the content follows the finger past an end, as a share of the finger's movement.</summary>
    const float OverscrollShare = .45f;

    const float WheelStep = 110, KeySpeed = 1100;  // in pixels, and in pixels per second

    /// <summary>How fast the content glides on when an arrow key is released.</summary>
    const float SpeedAfterKeyRelease = 440;

    DragArea drag = null!;
    Block window = null!;
    float speed, lastFingerPosition;
    bool isDragged;

    /// <summary>Whether it scrolls in reading direction instead of downwards.</summary>
    public bool IsSideways { get; init; }

    /// <summary>
    /// How far it is scrolled, from 0 to <see cref="MaxPosition"/>. It is outside of these limits while the content is dragged past an end.
    /// </summary>
    public float ScrollPosition { get; private set; }
    public float MaxPosition => Math.Max(0, ContentLength - WindowLength);

    /// <summary>How far it is dragged past an end: negative at the start, positive at the end, otherwise 0.</summary>
    public float Overscroll => ScrollPosition < 0 ? ScrollPosition : Math.Max(0, ScrollPosition - MaxPosition);

    /// <summary>Whether it goes on moving for a moment when the finger lets go.</summary>
    public bool HasInertia { get; set; } = true;

    /// <summary>Whether it can be dragged a little past its ends. It springs back then.</summary>
    public bool CanOverscroll { get; set; } = true;

    protected float ContentLength { get; set; }
    protected float WindowLength => IsSideways ? WindowSize.X : WindowSize.Y;
    protected Vector2 WindowSize { get; private set; }

    protected override void Created()
    {
        window = Object.Add(new Block());
        drag = Object.Add<DragArea>();
        drag.Wheeled += steps => ScrollTo(ScrollPosition - steps * WheelStep);
    }

    public void ScrollTo(float position)
    {
        speed = 0;
        ScrollPosition = Math.Clamp(position, 0, MaxPosition);
    }

    /// <summary>
    /// Returns the position at which a point of the content is in the middle of the window, or as near to it as the ends allow.
    /// </summary>
    /// <param name="middle">The point's distance from the start of the content.</param>
    public float GetSnapToPositionToBringChildIntoView(float middle)
    {
        Run.EnsureLayout();
        return Math.Clamp(middle - WindowLength / 2, 0, MaxPosition);
    }

    protected override void Frame()
    {
        if (drag.Fingers is [var finger, ..])
        {
            var place = this.PlaceOf(finger);
            FollowFinger(IsSideways ? place.X * ReadingSign : place.Y);
            return;
        }
        if (!FollowKeys()) Glide((float)Clock.RealDelta);
    }

    /// <summary>1 if reading direction is to the right, -1 if it is to the left.</summary>
    int ReadingSign => Run.Get<Reading>().RightToLeft ? -1 : 1;

    /// <returns>Whether an arrow key scrolls this box.</returns>
    bool FollowKeys()
    {
        var keys = Run.Get<Keys>();
        int direction = IsSideways
            ? keys.DirectionOf(EditKey.Left, EditKey.Right) * ReadingSign
            : keys.DirectionOf(EditKey.Up, EditKey.Down);
        if (direction == 0) return false;
        var canvas = Object.FindAbove<Canvas>();
        if (canvas == null) return false;

        Run.EnsureLayout();
        var middle = canvas.Camera.ToPixel(Object.WorldPosition);
        bool isScrolledByKeys = Run.Get<Touch>().IsScrolledByKeys(drag, middle);  // not if a dialog covers it, for example
        if (!isScrolledByKeys) return false;
        ScrollTo(ScrollPosition + direction * KeySpeed * (float)Clock.RealDelta);
        bool isAtEnd = ScrollPosition <= 0 || ScrollPosition >= MaxPosition;

        // When the player releases the key, the content glides on at this speed.
        if (!isAtEnd) speed = direction * SpeedAfterKeyRelease;
        return true;
    }

    void FollowFinger(float fingerPosition)
    {
        float moved = isDragged ? lastFingerPosition - fingerPosition : 0;
        isDragged = true;
        lastFingerPosition = fingerPosition;
        // An average of the last frames, so that the content glides on evenly.
        float speedNow = moved / Math.Max(.001f, (float)Clock.RealDelta);
        speed = speed * .6f + speedNow * .4f;
        ScrollPosition += Overscroll != 0 ? moved * OverscrollShare : moved;
        if (!CanOverscroll) ScrollPosition = Math.Clamp(ScrollPosition, 0, MaxPosition);
    }

    /// <summary>Moves on more and more slowly after the finger has let go. If the content is past an end, it springs back.</summary>
    void Glide(float seconds)
    {
        isDragged = false;
        if (!HasInertia) speed = 0;
        ScrollPosition += speed * seconds;
        speed *= MathF.Exp(-Friction * seconds);
        if (Overscroll == 0) return;

        speed = 0;
        float shareOfWayBack = CanOverscroll ? 1 - MathF.Exp(-SpringBack * seconds) : 1;
        ScrollPosition -= Overscroll * shareOfWayBack;
        bool isAlmostBack = Math.Abs(Overscroll) < .5f;
        if (isAlmostBack) ScrollPosition = Math.Clamp(ScrollPosition, 0, MaxPosition);
    }

    public override Vector2 Measure(AvailableSpace space)
    {
        var content = Vector2.Zero;
        // In the direction in which the box scrolls, the content may have any length.
        var endless = IsSideways
            ? new AvailableSpace(Width: float.PositiveInfinity, Height: space.Height)
            : space with { Height = float.PositiveInfinity };
        foreach (var layout in CollectParts()) content = Vector2.Max(content, layout.Measure(endless));
        ContentLength = IsSideways ? content.X : content.Y;
        return IsSideways ? content with { X = Math.Min(content.X, space.Width) } : content with { Y = Math.Min(content.Y, space.Height) };
    }

    protected override void ArrangeParts(Vector2 size)
    {
        WindowSize = size;
        drag.Size = size;
        window.ClipArea = SKRect.Create(-size.X / 2, -size.Y / 2, size.X, size.Y);
        PlaceContent();
    }

    protected virtual void PlaceContent()
    {
        foreach (var layout in PartsToArrange)  // a scroll box usually has a single part, such as a column
        {
            var desired = layout.DesiredSize;
            if (IsSideways) Place(layout, x: -ScrollPosition, y: VerticalOffset(layout, desired.Y, WindowSize.Y), desired, WindowSize);
            else Place(layout, x: HorizontalOffset(layout, desired.X, WindowSize.X), y: -ScrollPosition, desired, WindowSize);
        }
    }
}
