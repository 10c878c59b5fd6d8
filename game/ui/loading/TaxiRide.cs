using System.Numerics;

namespace Wemble.Ui;

/// <summary>The road between the town and the lake, and the taxi that rattles along it.</summary>
/// <param name="way">1: to the right; -1: everything is mirrored.</param>
sealed class TaxiRide(int way) : Component, IMeasured
{
    const double Seconds = 5.4, BumpsASecond = 3;
    const float Reach = 1150, Bump = 5;

    static Vector2 Size => new(1920, 1080);

    SceneObject stage = null!, taxi = null!;
    double leftAt;

    protected override void Created()
    {
        stage = new("stage", Object);
        Put("rest");
        taxi = Put("taxi");
        Put("front");
        leftAt = Clock.Time;
    }

    SceneObject Put(string part) =>
        new SceneObject(part, stage).Add(new Sprite(Run.Get<Pictures>().Of($"loading-ride#{part}")) { Pivot = new(.5f) }).Object;

    protected override void LateFrame()
    {
        double driven = Clock.Time - leftAt;
        taxi.Position = new(float.Lerp(-Reach, Reach, (float)(driven / Seconds)), Bump * (float)Math.Abs(Math.Sin(driven * BumpsASecond * Math.PI)), 0);
    }

    public Vector2 Measure(AvailableSpace room) => Size;

    public void Arrange(Vector2 room) => stage.Scale = new(new Vector2(way, 1) * Math.Max(room.X / Size.X, room.Y / Size.Y), 1);
}
