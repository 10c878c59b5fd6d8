using System.Numerics;

namespace Wemble.Ui;

/// <summary>On at the end of the line, off at its start.</summary>
public sealed class Toggle(bool isOn, Component knob, Drawable off) : Component
{
    const float KnobWay = 28;
    const double Seconds = .12;

    public event Action<bool> Changed = _ => { };
    public bool IsOn { get; private set; } = isOn;

    protected override void Created()
    {
        this.AddTapArea().Tapped += Flip;
        knob.Seat().Offset = KnobPlace;
        off.Alpha = IsOn ? 0 : 1;
    }

    Vector2 KnobPlace => new(IsOn ? KnobWay : -KnobWay, 0);

    void Flip()
    {
        PlindoAudio.Play(AudioLibrary.BUTTON_NORMAL);
        SetWithoutNotify(!IsOn);
        Changed(IsOn);
    }

    public void SetWithoutNotify(bool on)
    {
        if (IsOn == on) return;
        IsOn = on;
        Object.StopMotion(this);
        knob.Slide(KnobPlace, Seconds);
        Object.Value(() => off.Alpha, a => off.Alpha = (float)a, on ? 0 : 1, Seconds).Named(this);
    }
}
