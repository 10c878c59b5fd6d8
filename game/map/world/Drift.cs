namespace Wemble.Map;

/// <summary>Mist wanders a little. PERF: it covers much of the screen, so all of it moves in the same few frames, by less than a pixel.</summary>
sealed class Drift(float phase) : Component
{
    const double StepsASecond = 8, Seconds = 26;
    const float Reach = .25f;

    protected override void LateFrame() =>
        Object.Position = new((float)Math.Sin((Math.Floor(Clock.Time * StepsASecond) / StepsASecond / Seconds + phase) * Math.Tau) * Reach, 0, 0);
}
