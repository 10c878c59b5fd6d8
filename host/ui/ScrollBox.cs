using System.Numerics;
using SkiaSharp;

namespace Wemble.Host;

/// <summary>A window onto something higher, or wider, moved by finger, wheel or arrow keys.</summary>
public class ScrollBox : Box
{
    const float Friction = 4, SpringBack = 12, Stiffness = .45f, WheelStep = 110, KeySpeed = 1100;

    DragArea drag = null!;
    Block window = null!;
    Vector2 size;
    float speed, lastFinger;
    bool isDragged;

    /// <summary>It runs from where reading begins to where it ends, instead of downwards.</summary>
    public bool IsSideways { get; init; }

    /// <summary>How far on the window is, from 0 to <see cref="MaxPosition"/>; beyond these while it is overdrawn.</summary>
    public float Position { get; private set; }
    public float MaxPosition => Math.Max(0, ContentLength - WindowLength);

    /// <summary>Glides on when let go.</summary>
    public bool HasInertia { get; set; } = true;

    /// <summary>Can be drawn a little past its ends and springs back.</summary>
    public bool Overscrolls { get; set; } = true;

    protected float ContentLength { get; set; }
    protected float WindowLength => IsSideways ? size.X : size.Y;
    protected Vector2 WindowSize => size;

    protected override void Created()
    {
        window = Object.Add(new Block());
        drag = Object.Add<DragArea>();
        drag.Wheeled += Wheel;
    }

    void Wheel(float steps)
    {
        speed = 0;
        Position = Math.Clamp(Position - steps * WheelStep, 0, MaxPosition);
    }

    public void ScrollTo(float position)
    {
        speed = 0;
        Position = Math.Clamp(position, 0, MaxPosition);
    }

    /// <summary>The position at which a place along the content lies in the middle, or as near as the ends allow.</summary>
    public float GetSnapToPositionToBringChildIntoView(float middle)
    {
        Run.LayOutUnseen();
        return Math.Clamp(middle - WindowLength / 2, 0, MaxPosition);
    }

    protected override void Frame()
    {
        if (drag.Fingers is [var finger, ..]) Follow(IsSideways ? this.PlaceOf(finger).X * Onward : this.PlaceOf(finger).Y);
        else if (!FollowKeys()) Glide((float)Clock.RealDelta);
    }

    int Onward => Run.Get<Reading>().RightToLeft ? -1 : 1;

    bool FollowKeys()
    {
        var keys = Run.Get<Keys>();
        int way = IsSideways ? keys.Way(EditKey.Left, EditKey.Right) * Onward : keys.Way(EditKey.Up, EditKey.Down);
        if (way == 0 || Object.FindAbove<Canvas>() is not { } canvas) return false;
        Run.LayOutUnseen();
        if (!Run.Get<Touch>().HearsKeys(drag, canvas.Camera.ToPixel(Object.WorldPosition))) return false;
        ScrollTo(Position + way * KeySpeed * (float)Clock.RealDelta);
        if (Position > 0 && Position < MaxPosition) speed = way * WheelStep * Friction;  // a short press goes as far as a step of the wheel
        return true;
    }

    void Follow(float finger)
    {
        float moved = isDragged ? lastFinger - finger : 0;
        isDragged = true;
        lastFinger = finger;
        speed = speed * .6f + moved / Math.Max(.001f, (float)Clock.RealDelta) * .4f;
        Position += Overscroll != 0 ? moved * Stiffness : moved;
        if (!Overscrolls) Position = Math.Clamp(Position, 0, MaxPosition);
    }

    /// <summary>How far it is drawn past an end; negative above the top.</summary>
    public float Overscroll => Position < 0 ? Position : Math.Max(0, Position - MaxPosition);

    void Glide(float seconds)
    {
        isDragged = false;
        if (!HasInertia) speed = 0;
        Position += speed * seconds;
        speed *= MathF.Exp(-Friction * seconds);
        if (Overscroll == 0) return;
        speed = 0;
        Position -= Overscrolls ? Overscroll * (1 - MathF.Exp(-SpringBack * seconds)) : Overscroll;
        if (Math.Abs(Overscroll) < .5f) Position = Math.Clamp(Position, 0, MaxPosition);
    }

    public override Vector2 Measure(AvailableSpace room)
    {
        var inside = Vector2.Zero;
        var open = IsSideways ? new AvailableSpace(float.PositiveInfinity, room.Height) : room with { Height = float.PositiveInfinity };
        foreach (var one in Seats) inside = Vector2.Max(inside, one.Measure(open));
        ContentLength = IsSideways ? inside.X : inside.Y;
        return IsSideways ? inside with { X = Math.Min(inside.X, room.Width) } : inside with { Y = Math.Min(inside.Y, room.Height) };
    }

    protected override void ArrangeSeats(Vector2 newSize)
    {
        size = newSize;
        drag.Size = size;
        window.ClipArea = SKRect.Create(-size.X / 2, -size.Y / 2, size.X, size.Y);
        PlaceContent();
    }

    protected virtual void PlaceContent()
    {
        foreach (var one in SeatsToArrange)
            if (IsSideways) Place(one, -Position, (size.Y - one.DesiredSize.Y) * one.VerticalShare, one.DesiredSize, size);
            else Place(one, OffsetForSide(one, one.DesiredSize.X, size.X), -Position, one.DesiredSize, size);
    }
}
