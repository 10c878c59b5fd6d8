using System.Numerics;
using Wemble.Ui;

namespace Wemble.Level;

/// <summary>Pictures that fly, one after another, onto a slot.</summary>
sealed class FlyIn : Component
{
    const double FirstSeconds = .05, FlightSeconds = .7, SecondsBetween = .2;

    // Where the gift stood in its dialog.
    const float StartsAbove = 150;

    /// <summary>Held while any is in flight.</summary>
    public Busy Flights { get; } = new("gifts on their way");

    /// <param name="target">Asked anew all the way: its panel may move, or be built anew.</param>
    /// <param name="arrived">Called for each.</param>
    public Routine Start(int count, Func<SceneObject> target, Picture picture, Action arrived) => Begin(FlyAll(count, target, picture, arrived));

    IEnumerator<Wait> FlyAll(int count, Func<SceneObject> target, Picture picture, Action arrived)
    {
        using var all = Flights.Hold(this);
        yield return Wait.Seconds(FirstSeconds);
        Routine? last = null;
        for (int i = 0; i < count; i++)
        {
            last = Begin(Fly(target, picture, arrived));
            yield return Wait.Seconds(SecondsBetween);
        }
        if (last != null) yield return Wait.For(last);
    }

    IEnumerator<Wait> Fly(Func<SceneObject> target, Picture picture, Action arrived)
    {
        var copy = new SceneObject("gift", Object) { Position = new(0, StartsAbove, 0) };
        copy.Add(new Sprite { Picture = picture, Order = 100 });
        copy.Scale = new(1.9f, 1.9f, 1);
        copy.ScaleTo(.9f, FlightSeconds);
        var from = copy.WorldPosition;
        yield return Wait.For(copy.Value(0, 1, FlightSeconds, way => copy.WorldPosition = Vector3.Lerp(from, target().WorldPosition, (float)way)).With(Ease.InOutCubic));
        copy.Destroy();
        target().Punch(new(.15f, .15f, 0), .25, swings: 3);
        target().Throw("slot-hint");
        PlindoAudio.Play(AudioLibrary.REACHING_TARGET);
        arrived();
    }
}
