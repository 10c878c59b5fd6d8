using System.Numerics;
using Wemble.Host;

namespace Wemble.ContentBuilder;

/// <summary>Ears, tails and lids that hang loosely: they lag behind what carries them, swing past and settle.</summary>
static class Pendulum
{
    const int StepsAFrame = 8;
    const float MostAcceleration = 9000, MostTurning = 300, MostSwing = .75f;

    /// <param name="pivots">Where it hangs, in each frame.</param>
    /// <param name="arms">From there to its middle, as its carrier turns it.</param>
    /// <param name="loose">From 0, stiff and quick, to 1, soft and slow.</param>
    /// <returns>Degrees, in each frame.</returns>
    public static float[] Swing(Vector2[] pivots, Vector2[] arms, double loose, float length, bool loops)
    {
        int frames = pivots.Length - 1;
        float[] directions = Unwrap([.. arms.Select(a => MathF.Atan2(a.Y, a.X))]);
        float round = directions[^1] - directions[0];
        double speed = 2 * Math.PI * (5.2 - 3.4 * loose), follows = .35 + .65 * loose, arm = Math.Max(56, 1.6 * length);
        const double dt = 1.0 / PuppetMotion.FramesPerSecond / StepsAFrame;

        float[] swing = new float[pivots.Length];
        double angle = 0, turning = 0;
        for (int pass = loops ? 4 : 1; pass > 0; pass--)  // a loop swings itself in; its last round is kept
            for (int i = 0; i <= frames; i++)
            {
                swing[i] = (float)(angle * 180 / Math.PI);
                if (i == frames) break;
                var (pull, bend) = (PivotAcceleration(i), Math.Clamp(DirectionAcceleration(i), -MostTurning, MostTurning));
                for (int step = 0; step < StepsAFrame; step++)
                {
                    double g = directions[i] + angle;
                    double drive = follows * ((pull.X * Math.Sin(g) - pull.Y * Math.Cos(g)) / arm - bend);
                    turning += (drive - speed * speed * angle - .34 * speed * turning) * dt;
                    angle = Math.Clamp(angle + turning * dt, -MostSwing, MostSwing);
                }
            }
        return swing;

        Vector2 PivotAcceleration(int i)
        {
            var a = (Pivot(i + 1) - 2 * Pivot(i) + Pivot(i - 1)) * (PuppetMotion.FramesPerSecond * PuppetMotion.FramesPerSecond);
            return a.Length() > MostAcceleration ? Vector2.Normalize(a) * MostAcceleration : a;
        }

        float DirectionAcceleration(int i) => (Direction(i + 1) - 2 * Direction(i) + Direction(i - 1)) * (PuppetMotion.FramesPerSecond * PuppetMotion.FramesPerSecond);

        Vector2 Pivot(int i) => pivots[i >= 0 ? i : loops ? frames + i : 0];
        float Direction(int i) => i >= 0 ? directions[i] : loops ? directions[frames + i] - round : directions[0];
    }

    static float[] Unwrap(float[] angles)
    {
        for (int i = 1; i < angles.Length; i++) angles[i] -= 2 * MathF.PI * MathF.Round((angles[i] - angles[i - 1]) / (2 * MathF.PI));
        return angles;
    }
}
