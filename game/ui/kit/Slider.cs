using System.Numerics;

namespace Wemble.Ui;

/// <summary>Set by dragging its knob or by touching its track.</summary>
public sealed class Slider(float value, Component fill, Component knob) : Component, IMeasured
{
    DragArea drag = null!;

    public event Action<float> Changed = _ => { };

    /// <summary>0 to 1.</summary>
    public float Value { get; private set; } = value;

    protected override void Created() => drag = Object.Add<DragArea>();

    protected override void Frame()
    {
        if (drag.Fingers is not [var finger, ..]) return;
        float x = this.PlaceOf(finger).X / Way;
        float now = Math.Clamp(.5f + (Run.Get<Reading>().RightToLeft ? -x : x), 0, 1);
        if (now == Value) return;
        Value = now;
        Changed(now);
    }

    float Way => this.Seat().Size.X - this.Seat().Size.Y;

    public Vector2 Measure(AvailableSpace room)
    {
        float width = this.Seat().Width ?? room.Width, height = this.Seat().Height ?? room.Height;
        knob.Seat().Offset = new((Value - .5f) * (width - height), 0);
        fill.Wide(Math.Max(height, height / 2 + Value * (width - height)));
        return default;
    }

    public void Arrange(Vector2 size) => drag.Size = size;
}
