using System.Numerics;

namespace Wemble.Host;

/// <summary>A place to tap. Of several under a finger, the one in front takes the tap, alone.</summary>
public sealed class TapArea : Component, ITouched
{
    /// <summary>In picture pixels, as everything drawn on the object.</summary>
    public Vector2 Size { get; set; } = new(128, 128);

    /// <summary>Its middle, from the object's place, y down.</summary>
    public Vector2 Middle { get; set; }

    /// <summary>A finger came down and was lifted here, without dragging on the way.</summary>
    public event Action Tapped = () => { };
    public event Action<Finger> Pressed = _ => { };

    /// <summary>The finger was lifted, went elsewhere or began to drag: one release for each press.</summary>
    public event Action<Finger> Released = _ => { };

    public bool IsHeld { get; private set; }

    bool ITouched.Covers(Vector2 at)
    {
        var away = Vector2.Abs(at - Middle) * 2;
        return away.X <= Size.X && away.Y <= Size.Y;
    }

    internal void Press(Finger finger)
    {
        IsHeld = true;
        CallSafely(() => Pressed(finger), nameof(Pressed));
    }

    internal void Release(Finger finger, bool isTap)
    {
        if (!IsHeld) return;
        IsHeld = false;
        CallSafely(() => Released(finger), nameof(Released));
        if (isTap && IsActive) CallSafely(Tapped, nameof(Tapped));
    }

    protected override void Disabled() => IsHeld = false;
}
