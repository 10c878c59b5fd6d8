using System.Numerics;

namespace Wemble.Map;

/// <summary>A butterfly over its flowers.</summary>
sealed class Flutter(float phase) : Component
{
    Vector3 home;

    protected override void Created() => home = Object.Position;

    protected override void LateFrame()
    {
        double t = Clock.Time + phase * 20;
        Object.Position = home + new Vector3((float)(Math.Sin(t * .7) * .35 + Math.Sin(t * 1.9) * .1), (float)(Math.Sin(t * 1.1) * .16 + Math.Sin(t * 3.1) * .05), 0);
    }
}
