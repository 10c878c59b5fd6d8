using System.Numerics;

namespace Wemble.Host;

/// <summary>Where fingers drag: the whole view behind everything, or with a size a list. Who drags does not tap.</summary>
public sealed class DragArea : Component, ITouched
{
    readonly List<Finger> fingers = [];

    /// <summary>In picture pixels around the object; null: the whole view.</summary>
    public Vector2? Size { get; set; }
    public Vector2 Middle { get; set; }

    /// <summary>The fingers that drag at this moment.</summary>
    public IReadOnlyList<Finger> Fingers => fingers;

    /// <summary>A finger began to drag here.</summary>
    public event Action<Finger> Began = _ => { };
    public event Action<Finger> Dragged = _ => { };
    public event Action<Finger> Released = _ => { };

    /// <summary>Two fingers moved apart (over 1) or together, or the wheel was turned.</summary>
    public event Action<float> Pinched = _ => { };

    /// <summary>The wheel was turned: steps, up is positive.</summary>
    public event Action<float> Wheeled = _ => { };

    bool ITouched.IsBehindAll => Size == null;

    bool ITouched.Covers(Vector2 at)
    {
        if (Size is not { } size) return true;
        var away = Vector2.Abs(at - Middle) * 2;
        return away.X <= size.X && away.Y <= size.Y;
    }

    internal void Stay()
    {
        for (int i = 0; i < fingers.Count; i++) fingers[i] = fingers[i] with { Moved = default };
    }

    internal void Take(Finger finger)
    {
        fingers.Add(finger with { Moved = default });
        CallSafely(() => Began(finger), nameof(Began));
    }

    internal void Move(Finger finger)
    {
        int i = fingers.FindIndex(f => f.Id == finger.Id);
        if (i < 0) return;
        float before = Spread;
        fingers[i] = finger with { Moved = fingers[i].Moved + finger.Moved };
        CallSafely(() => Dragged(finger), nameof(Dragged));
        if (fingers.Count == 2 && before > 1 && Spread > 1) CallSafely(() => Pinched(Spread / before), nameof(Pinched));
    }

    float Spread => fingers.Count == 2 ? Vector2.Distance(fingers[0].At, fingers[1].At) : 0;

    internal void Release(Finger finger)
    {
        if (fingers.RemoveAll(f => f.Id == finger.Id) > 0) CallSafely(() => Released(finger), nameof(Released));
    }

    internal void Wheel(float steps)
    {
        CallSafely(() => Wheeled(steps), nameof(Wheeled));
        CallSafely(() => Pinched(MathF.Pow(1.1f, steps)), nameof(Pinched));
    }

    protected override void Disabled() => fingers.Clear();
}
