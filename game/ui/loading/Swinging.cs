namespace Wemble.Ui;

/// <summary>Hangs from its upper edge and swings a little, as in a light wind.</summary>
sealed class Swinging(double seconds) : Component
{
    const float Degrees = 2.2f;

    /// <summary>Turned about the nail: the middle of the part goes along with it.</summary>
    protected override void LateFrame()
    {
        float angle = Degrees * (float)Math.Sin(Clock.Time / seconds * Math.PI);
        var seat = this.Seat();
        Object.Angle = angle;
        float way = seat.Size.Y / 2 * MathF.Sin(angle * MathF.PI / 180);
        seat.Offset = new(Run.Get<Reading>().RightToLeft ? -way : way, 0);
    }
}
