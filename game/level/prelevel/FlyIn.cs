using System.Numerics;
using Wemble.Ui;

namespace Wemble.Level;

/// <summary>Lets the boosters of a gift fly into their slot in the pre-level panel, one after the other.</summary>
sealed class FlyIn : Component
{
    const double SecondsBeforeFirst = .05, FlightSeconds = .7, SecondsBetween = .2;

    /// <summary>The flights start where the dialog showed the gift.</summary>
    const float StartHeight = 150;

    /// <summary>Held until the last booster has arrived.</summary>
    public Busy Flights { get; } = new("gifts on their way");

    /// <param name="target">Returns the slot to fly to.</param>
    /// <param name="arrived">Called for each booster that arrives.</param>
    public Routine Start(int count, Func<SceneObject> target, Picture picture, Action arrived) =>
        Begin(FlyAll(count, target, picture, arrived));

    IEnumerator<Wait> FlyAll(int count, Func<SceneObject> target, Picture picture, Action arrived)
    {
        using var flying = Flights.Hold(this);  // the panel ignores taps until the last booster has arrived
        yield return Wait.Seconds(SecondsBeforeFirst);
        Routine? lastFlight = null;
        for (int i = 0; i < count; i++)
        {
            lastFlight = Begin(Fly(target, picture, arrived));
            yield return Wait.Seconds(SecondsBetween);
        }
        if (lastFlight != null) yield return Wait.For(lastFlight);
    }

    IEnumerator<Wait> Fly(Func<SceneObject> target, Picture picture, Action arrived)
    {
        var booster = new SceneObject("gift", Object) { Position = new(0, StartHeight, 0) };
        booster.Add(new Sprite { Picture = picture, Order = 100 });
        booster.Scale = new(1.9f, 1.9f, 1);
        booster.ScaleTo(.9f, FlightSeconds);
        var start = booster.WorldPosition;
        // Ask for the target in each frame, because the panel may move or be built anew during the flight.
        var flight = booster.Animate(0, 1, FlightSeconds,
            progress => booster.WorldPosition = Vector3.Lerp(start, target().WorldPosition, (float)progress));
        yield return Wait.For(flight.With(Ease.InOutCubic));
        booster.Destroy();
        target().Punch(new(.15f, .15f, 0), .25, swings: 3);
        target().StartBurst("slot-hint");
        PlindoAudio.Play(AudioLibrary.REACHING_TARGET);
        arrived();
    }
}
