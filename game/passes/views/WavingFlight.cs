using System.Numerics;
using Wemble.Ui;

namespace Wemble.Passes;

/// <summary>Medals and hearts leave the middle of the map one after the other, and swing in a bow to where they count.</summary>
static class WavingFlight
{
    public const double FadePeriod = .2;
    const double MovePeriod = 1.1, Between = .1;
    const float Size = 96, Frequency = 3, WaveAmplitude = .15f, Acceleration = 35, PixelsInAUnit = 40, Swell = 1.1f;

    /// <param name="left">Hears how many are still to leave.</param>
    public static IEnumerator<Wait> Send(SceneObject over, string picture, int count, SceneObject target, Action<int>? left = null)
    {
        for (int i = 1; i <= count; i++)
        {
            Fly(over, picture, over.ToLocal(target.WorldPosition));
            yield return Wait.Seconds(Between);
            left?.Invoke(count - i);
        }
        yield return Wait.Seconds(MovePeriod + FadePeriod - Between);
        target.ScaleTo(Swell, FadePeriod);
        yield return Wait.Seconds(2 * FadePeriod);
        target.ScaleTo(1, FadePeriod);
    }

    static void Fly(SceneObject over, string picture, Vector3 way)
    {
        var flying = new SceneObject("flying " + picture, over);
        var sprite = flying.Add(new Sprite(over.Run.Get<Pictures>().Of(picture)) { Pivot = new(.5f), Size = new(Size) });
        var aside = way.Length() > 0 ? Vector3.Normalize(new(-way.Y, way.X, 0)) * MathF.Sign(way.X) : default;
        flying.Sequence()
            .Then(flying.Value(0, MovePeriod, MovePeriod, Place).With(Ease.Linear))
            .Then(() => PlindoAudio.Play(AudioLibrary.REACHING_TARGET))
            .Then(flying.Value(1, 0, FadePeriod, alpha => sprite.Alpha = (float)alpha))
            .OnEnd(flying.Destroy);

        void Place(double seconds)
        {
            float share = (float)(seconds / MovePeriod), bow = (float)((seconds - MovePeriod) * seconds) * Acceleration / 2;
            flying.Position = way * share + aside * bow * PixelsInAUnit;
            flying.Scale = new(1 + WaveAmplitude * MathF.Sin(Frequency * MathF.Tau * share));
        }
    }
}
