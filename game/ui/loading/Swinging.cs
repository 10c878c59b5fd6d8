namespace Wemble.Ui;

/// <summary>Lets a part swing, like a sign that hangs from a nail at the middle of its upper edge.</summary>
/// <param name="seconds">The time of one swing from side to side.</param>
sealed class Swinging(double seconds) : Component
{
    const float MaxDegrees = 7;

    protected override void LateFrame()
    {
        float angle = MaxDegrees * (float)Math.Sin(Clock.Time / seconds * Math.PI);
        var layout = this.Layout();
        Object.Angle = angle;

        // An object turns around its middle. To turn it around its upper edge, the middle has to move sideways too.
        float sideways = layout.Size.Y / 2 * MathF.Sin(angle * MathF.PI / 180);

        // In Persian, the layout mirrors offsets, but not angles.
        layout.Offset = new(Run.Get<Reading>().Unmirrored(sideways), 0);
    }
}
