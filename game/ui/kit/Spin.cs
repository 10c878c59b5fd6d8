namespace Wemble.Ui;

/// <summary>Turns as long as it is seen, a round a second.</summary>
sealed class Spin : Component
{
    protected override void LateFrame() => Object.Angle = -(float)(Clock.Real % 1) * 360;
}
