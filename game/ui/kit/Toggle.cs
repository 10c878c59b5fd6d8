using System.Numerics;

namespace Wemble.Ui;

/// <summary>A switch. Its knob is on the right when the switch is on, in Persian on the left.</summary>
/// <param name="offPicture">Covers the picture of the switch that is on.</param>
public sealed class Toggle(bool isOn, Component knob, Drawable offPicture) : Component
{
    const float KnobDistance = 28;
    const double Seconds = .12;

    public event Action<bool> Changed = _ => { };
    public bool IsOn { get; private set; } = isOn;

    protected override void Created()
    {
        this.AddTapArea().Tapped += Flip;
        knob.Layout().Offset = KnobOffset;
        offPicture.Alpha = IsOn ? 0 : 1;
    }

    Vector2 KnobOffset => new(IsOn ? KnobDistance : -KnobDistance, 0);

    void Flip()
    {
        PlindoAudio.Play(AudioLibrary.BUTTON_NORMAL);
        SetWithoutNotify(!IsOn);
        Changed(IsOn);
    }

    /// <summary>Switches without raising <see cref="Changed"/>.</summary>
    public void SetWithoutNotify(bool on)
    {
        if (IsOn == on) return;
        IsOn = on;
        Object.StopMotion(this);
        knob.Slide(KnobOffset, Seconds);
        Object.Animate(read: () => offPicture.Alpha, write: alpha => offPicture.Alpha = (float)alpha, on ? 0 : 1, Seconds).Named(this);
    }
}
