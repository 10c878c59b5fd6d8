using System.Numerics;
using Wemble.Host;

namespace Wemble.ContentBuilder;

/// <summary>
/// Calculates how loose parts, such as ears, tails and lids, swing when the part that carries them moves. They lag behind, swing too far
/// and come to rest.
/// </summary>
static class Pendulum
{
    const int StepsPerFrame = 8;

    /// <summary>Limits for the movement of the carrier, in pixels and in radians per second squared.</summary>
    const float MaxAcceleration = 9000, MaxTurnAcceleration = 300;

    /// <summary>How far a part can swing, in radians.</summary>
    const float MaxAngle = .75f;

    /// <param name="pivots">The point from which the part hangs, in each frame.</param>
    /// <param name="arms">The way from this point to the middle of the part, in each frame, if it were fixed to its carrier.</param>
    /// <param name="looseness">From 0, stiff and quick, to 1, soft and slow.</param>
    /// <param name="armLength">The length of the arm in pixels.</param>
    /// <returns>By how many degrees the part is turned in each frame.</returns>
    public static float[] Swing(Vector2[] pivots, Vector2[] arms, double looseness, float armLength, bool loops)
    {
        const double stepSeconds = 1.0 / PuppetMotion.FramesPerSecond / StepsPerFrame;
        int lastFrame = pivots.Length - 1;
        float[] directions = RemoveJumps([.. arms.Select(arm => MathF.Atan2(arm.Y, arm.X))]);
        float turnInLoop = directions[^1] - directions[0];  // 0, or full circles if the carrier spins
        double frequency = 2 * Math.PI * (5.2 - 3.4 * looseness);  // how fast the part swings to and fro, in radians a second
        double reaction = .35 + .65 * looseness;
        double inertia = Math.Max(56, 1.6 * armLength);

        float[] degrees = new float[pivots.Length];
        double angle = 0, turnSpeed = 0;  // of the swinging part, in radians from its place on the carrier
        // A loop is calculated four times, and the last result is kept. By then, the part swings the same way in every round.
        for (int round = loops ? 4 : 1; round > 0; round--)
        {
            for (int frame = 0; frame <= lastFrame; frame++)
            {
                degrees[frame] = (float)(angle * 180 / Math.PI);
                if (frame == lastFrame) break;
                var acceleration = PivotAcceleration(frame);
                float turnAcceleration = Math.Clamp(DirectionAcceleration(frame), -MaxTurnAcceleration, MaxTurnAcceleration);
                for (int step = 0; step < StepsPerFrame; step++)
                {
                    // The part is pushed by the movement of its carrier, pulled back to its place, and slowed down.
                    double direction = directions[frame] + angle;
                    double sidewaysPush = acceleration.X * Math.Sin(direction) - acceleration.Y * Math.Cos(direction);
                    double push = reaction * (sidewaysPush / inertia - turnAcceleration);
                    double pullBack = frequency * frequency * angle;
                    double friction = .34 * frequency * turnSpeed;
                    turnSpeed += (push - pullBack - friction) * stepSeconds;
                    angle = Math.Clamp(angle + turnSpeed * stepSeconds, -MaxAngle, MaxAngle);
                }
            }
        }
        return degrees;

        Vector2 PivotAcceleration(int frame)
        {
            var change = Pivot(frame + 1) - 2 * Pivot(frame) + Pivot(frame - 1);
            var acceleration = change * (PuppetMotion.FramesPerSecond * PuppetMotion.FramesPerSecond);
            return acceleration.Length() > MaxAcceleration ? Vector2.Normalize(acceleration) * MaxAcceleration : acceleration;
        }

        float DirectionAcceleration(int frame)
        {
            float change = Direction(frame + 1) - 2 * Direction(frame) + Direction(frame - 1);
            return change * (PuppetMotion.FramesPerSecond * PuppetMotion.FramesPerSecond);
        }

        // Before the first frame of a loop comes its end. Otherwise the carrier rested before.
        Vector2 Pivot(int frame)
        {
            if (frame >= 0) return pivots[frame];
            return loops ? pivots[lastFrame + frame] : pivots[0];
        }

        float Direction(int frame)
        {
            if (frame >= 0) return directions[frame];
            return loops ? directions[lastFrame + frame] - turnInLoop : directions[0];
        }
    }

    /// <summary>Adds full circles, so that no angle differs from the one before by more than half a circle.</summary>
    static float[] RemoveJumps(float[] angles)
    {
        for (int i = 1; i < angles.Length; i++)
            angles[i] -= 2 * MathF.PI * MathF.Round((angles[i] - angles[i - 1]) / (2 * MathF.PI));
        return angles;
    }
}
