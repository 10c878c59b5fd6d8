using System.Numerics;

namespace Wemble.Map;

/// <summary>Lets a butterfly or a pigeon flutter around the place where it was created.</summary>
/// <param name="phase">Shifts the movement in time, so that they don't move in parallel.</param>
sealed class Flutter(float phase) : Component
{
    Vector3 home;

    protected override void Created() => home = Object.Position;

    protected override void LateFrame()
    {
        // Two waves of different length for each direction look like an irregular flight.
        double time = Clock.Time + phase * 20;
        double x = Math.Sin(time * .7) * .35 + Math.Sin(time * 1.9) * .1;
        double y = Math.Sin(time * 1.1) * .16 + Math.Sin(time * 3.1) * .05;
        Object.Position = home + new Vector3((float)x, (float)y, 0);
    }
}
