namespace Wemble.Ui;

/// <summary>Turns its object all the time, once a second.</summary>
sealed class Spin : Component
{
    protected override void LateFrame() => Object.Angle = -(float)(Clock.Real % 1) * 360;
}
