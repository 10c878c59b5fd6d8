using System.Numerics;
using SkiaSharp;

namespace Wemble.Host;

/// <summary>A window onto something higher, moved by finger or wheel.</summary>
public class ScrollBox : Box
{
    const float Friction = 4, SpringBack = 12, Stiffness = .45f, WheelStep = 110;

    DragArea drag = null!;
    Block window = null!;
    Vector2 size;
    float speed, lastFinger;
    bool isDragged;

    /// <summary>How far down the window is, from 0 to <see cref="Most"/>; beyond these while it is overdrawn.</summary>
    public float Position { get; private set; }
    public float Most => Math.Max(0, ContentHeight - size.Y);

    /// <summary>Glides on when let go.</summary>
    public bool HasInertia { get; set; } = true;

    /// <summary>Can be drawn a little past its ends and springs back.</summary>
    public bool Overscrolls { get; set; } = true;

    protected float ContentHeight { get; set; }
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
        Position = Math.Clamp(Position - steps * WheelStep, 0, Most);
    }

    public void ScrollTo(float position)
    {
        speed = 0;
        Position = Math.Clamp(position, 0, Most);
    }

    protected override void Frame()
    {
        if (drag.Fingers is [var finger, ..]) Follow(this.PlaceOf(finger).Y);
        else Glide((float)Clock.RealDelta);
    }

    void Follow(float finger)
    {
        float moved = isDragged ? lastFinger - finger : 0;
        isDragged = true;
        lastFinger = finger;
        speed = speed * .6f + moved / Math.Max(.001f, (float)Clock.RealDelta) * .4f;
        Position += Beyond != 0 ? moved * Stiffness : moved;
        if (!Overscrolls) Position = Math.Clamp(Position, 0, Most);
    }

    /// <summary>How far it is drawn past an end; negative above the top.</summary>
    public float Beyond => Position < 0 ? Position : Math.Max(0, Position - Most);

    void Glide(float seconds)
    {
        isDragged = false;
        if (!HasInertia) speed = 0;
        Position += speed * seconds;
        speed *= MathF.Exp(-Friction * seconds);
        if (Beyond == 0) return;
        speed = 0;
        Position -= Overscrolls ? Beyond * (1 - MathF.Exp(-SpringBack * seconds)) : Beyond;
        if (Math.Abs(Beyond) < .5f) Position = Math.Clamp(Position, 0, Most);
    }

    public override Vector2 Measure(Room room)
    {
        var inside = Vector2.Zero;
        foreach (var one in Seats) inside = Vector2.Max(inside, one.Measure(room with { Height = float.PositiveInfinity }));
        ContentHeight = inside.Y;
        return inside with { Y = Math.Min(inside.Y, room.Height) };
    }

    protected override void ArrangeInLine(Vector2 newSize)
    {
        size = newSize;
        drag.Size = size;
        window.Cut = SKRect.Create(-size.X / 2, -size.Y / 2, size.X, size.Y);
        PlaceContent();
    }

    protected virtual void PlaceContent()
    {
        foreach (var one in Placing) Place(one, Across(one, one.Wanted.X, size.X), -Position, one.Wanted, size);
    }
}
