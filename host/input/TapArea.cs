using System.Numerics;

namespace Wemble.Host;

/// <summary>An area that the player can tap. If several are under the finger, only the one in front gets the tap.</summary>
public sealed class TapArea : Component, ITouched
{
    /// <summary>The size in picture pixels, like that of all pictures on the object.</summary>
    public Vector2 Size { get; set; } = new(128, 128);

    /// <summary>The middle of the area, relative to the object. y points down.</summary>
    public Vector2 Middle { get; set; }

    /// <summary>Raised when a finger was pressed and lifted here, without dragging anything.</summary>
    public event Action Tapped = () => { };
    public event Action<Finger> Pressed = _ => { };

    /// <summary>
    /// Raised after a press, when the finger is lifted anywhere or begins to drag. Not raised if the area has become inactive before that.
    /// </summary>
    public event Action<Finger> Released = _ => { };

    public bool IsHeld { get; private set; }

    bool ITouched.Covers(Vector2 point)
    {
        var distance = Vector2.Abs(point - Middle);
        return distance.X * 2 <= Size.X && distance.Y * 2 <= Size.Y;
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
