using System.Numerics;

namespace Wemble.Host;

/// <summary>
/// An area that the player can drag: the whole view behind everything else, or a part of it, such as a list. When a finger begins to drag,
/// it no longer taps.
/// </summary>
public sealed class DragArea : Component, ITouched
{
    readonly List<Finger> fingers = [];

    /// <summary>The size of the area in picture pixels. Null: the whole view.</summary>
    public Vector2? Size { get; set; }

    /// <summary>The middle of the area, relative to the object.</summary>
    public Vector2 Middle { get; set; }

    /// <summary>The fingers that are dragging now.</summary>
    public IReadOnlyList<Finger> Fingers => fingers;

    /// <summary>Raised when a finger begins to drag here.</summary>
    public event Action<Finger> Began = _ => { };
    public event Action<Finger> Dragged = _ => { };
    public event Action<Finger> Released = _ => { };

    /// <summary>
    /// Raised when two fingers move apart or together, and when the mouse wheel is turned. The value is the zoom factor: above 1 to make
    /// things larger.
    /// </summary>
    public event Action<float> Pinched = _ => { };

    /// <summary>Raised with the steps of the mouse wheel. Up is positive.</summary>
    public event Action<float> Wheeled = _ => { };

    bool ITouched.IsBehindAll => Size == null;

    bool ITouched.Covers(Vector2 point)
    {
        if (Size is not { } size) return true;
        var distance = Vector2.Abs(point - Middle);
        return distance.X * 2 <= size.X && distance.Y * 2 <= size.Y;
    }

    internal void BeginDrag(Finger finger)
    {
        fingers.Add(finger);
        CallSafely(() => Began(finger), nameof(Began));
    }

    internal void Move(Finger finger)
    {
        int index = fingers.FindIndex(known => known.Id == finger.Id);
        if (index < 0) return;
        float distanceBefore = FingerDistance;
        fingers[index] = finger;
        CallSafely(() => Dragged(finger), nameof(Dragged));
        bool canPinch = fingers.Count == 2 && distanceBefore > 1 && FingerDistance > 1;  // at distance 0 there is no zoom factor
        if (canPinch) CallSafely(() => Pinched(FingerDistance / distanceBefore), nameof(Pinched));
    }

    float FingerDistance => fingers.Count == 2 ? Vector2.Distance(fingers[0].At, fingers[1].At) : 0;

    internal void Release(Finger finger)
    {
        bool wasDragging = fingers.RemoveAll(known => known.Id == finger.Id) > 0;
        if (wasDragging) CallSafely(() => Released(finger), nameof(Released));
    }

    internal void Wheel(float steps)
    {
        CallSafely(() => Wheeled(steps), nameof(Wheeled));
        CallSafely(() => Pinched(MathF.Pow(1.1f, steps)), nameof(Pinched));  // each step zooms by 10 %
    }

    protected override void Disabled() => fingers.Clear();
}
