using System.Numerics;
using Wemble.Ui;

namespace Wemble.Passes;

/// <summary>Lets medals or hearts fly one after the other from the middle of the map to an icon or a counter, along a curve.</summary>
static class WavingFlight
{
    public const double FadeSeconds = .2;
    const double FlightSeconds = 1.1, SecondsBetween = .1;
    const float Size = 96, Frequency = 3, WaveAmplitude = .15f, Acceleration = 35, PixelsInAUnit = 40, TargetScale = 1.1f;

    /// <param name="parent">The flying pictures become its children, and start at its centre.</param>
    /// <param name="onLaunched">Called a moment after each picture's start, with the number of pictures that haven't started yet.</param>
    public static IEnumerator<Wait> Send(SceneObject parent, string picture, int count, SceneObject target, Action<int>? onLaunched = null)
    {
        for (int i = 1; i <= count; i++)
        {
            Launch(parent, picture, parent.ToLocal(target.WorldPosition));
            yield return Wait.Seconds(SecondsBetween);
            onLaunched?.Invoke(count - i);
        }

        // Wait until the last picture has arrived and faded out. It started SecondsBetween ago.
        yield return Wait.Seconds(FlightSeconds + FadeSeconds - SecondsBetween);

        // The target grows for a moment.
        target.ScaleTo(TargetScale, FadeSeconds);
        yield return Wait.Seconds(2 * FadeSeconds);
        target.ScaleTo(1, FadeSeconds);
    }

    static void Launch(SceneObject parent, string picture, Vector3 targetPosition)
    {
        var flying = new SceneObject("flying " + picture, parent);  // starts at (0, 0), the parent's centre
        var sprite = flying.Add(new Sprite(parent.Run.Get<Pictures>().Of(picture)) { Pivot = new(.5f), Size = new(Size) });

        // The picture doesn't fly straight to the target, but in an arc below the straight line.
        var down = DownwardFrom(targetPosition);

        flying.Sequence()
            .Then(flying.Animate(from: 0, to: FlightSeconds, seconds: FlightSeconds, MoveTo).With(Ease.Linear))
            .Then(() => PlindoAudio.Play(AudioLibrary.REACHING_TARGET))
            .Then(flying.Animate(1, 0, FadeSeconds, alpha => sprite.Alpha = (float)alpha))
            .OnEnd(flying.Destroy);

        void MoveTo(double seconds)
        {
            float progress = (float)(seconds / FlightSeconds);

            // A parabola: 0 at the start and at the target, and greatest half-way.
            float depth = (float)((FlightSeconds - seconds) * seconds) * Acceleration / 2;
            flying.Position = targetPosition * progress + down * depth * PixelsInAUnit;

            // On its way, the picture grows and shrinks a few times.
            flying.Scale = new(1 + WaveAmplitude * MathF.Sin(Frequency * MathF.Tau * progress));
        }
    }

    /// <summary>Returns the downward direction at a right angle to a line. Zero if the line is vertical or has no length.</summary>
    static Vector3 DownwardFrom(Vector3 line)
    {
        bool hasLength = line.Length() > 0;
        if (!hasLength) return default;
        var rightAngle = Vector3.Normalize(new(line.Y, -line.X, 0));
        return rightAngle * MathF.Sign(line.X);  // without the sign, it would point up for lines to the left
    }
}
