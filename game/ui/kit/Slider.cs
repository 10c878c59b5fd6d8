using System.Numerics;

namespace Wemble.Ui;

/// <summary>A slider for a value from 0 to 1. The player drags its knob or touches its track.</summary>
public sealed class Slider(float value, Component fill, Component knob) : Component, IMeasured
{
    DragArea drag = null!;

    public event Action<float> Changed = _ => { };

    public float Value { get; private set; } = value;

    protected override void Created() => drag = Object.Add<DragArea>();

    protected override void Frame()
    {
        if (drag.Fingers is not [var finger, ..]) return;
        float x = this.PlaceOf(finger).X / TrackLength;  // 0 in the middle of the track, -.5 and .5 at its ends
        if (Run.Get<Reading>().RightToLeft) x = -x;
        float newValue = Math.Clamp(.5f + x, 0, 1);
        if (newValue == Value) return;
        Value = newValue;
        Changed(newValue);
    }

    /// <summary>How far the knob can move. The knob is as wide as the slider is high.</summary>
    float TrackLength => this.Layout().Size.X - this.Layout().Size.Y;

    public Vector2 Measure(AvailableSpace available)
    {
        float width = this.Layout().Width ?? available.Width, height = this.Layout().Height ?? available.Height;
        knob.Layout().Offset = new((Value - .5f) * (width - height), 0);
        fill.Wide(Math.Max(height, height / 2 + Value * (width - height)));  // up to the middle of the knob, but never narrower than high
        return default;
    }

    public void Arrange(Vector2 size) => drag.Size = size;
}
