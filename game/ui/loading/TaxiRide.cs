using System.Numerics;

namespace Wemble.Ui;

/// <summary>The picture that covers the change between the town and the lake: a taxi drives along the road.</summary>
/// <param name="direction">1: the taxi drives to the right. -1: to the left, and the whole picture is mirrored.</param>
sealed class TaxiRide(int direction) : Component, IMeasured
{
    const double RideSeconds = 5.4, BumpsPerSecond = 3;

    /// <summary>How far from the middle the taxi starts and ends: outside the picture.</summary>
    const float MaxDistance = 1150;
    const float BumpHeight = 5;

    static Vector2 Size => new(1920, 1080);

    SceneObject stage = null!, taxi = null!;
    double startedAt;

    protected override void Created()
    {
        stage = new("stage", Object);
        AddLayer("rest");
        taxi = AddLayer("taxi");
        AddLayer("front");
        startedAt = Clock.Time;
    }

    SceneObject AddLayer(string part) =>
        new SceneObject(part, stage).Add(new Sprite(Run.Get<Pictures>().Of($"loading-ride#{part}")) { Pivot = new(.5f) }).Object;

    protected override void LateFrame()
    {
        double secondsDriven = Clock.Time - startedAt;
        float x = float.Lerp(-MaxDistance, MaxDistance, (float)(secondsDriven / RideSeconds));
        float y = BumpHeight * (float)Math.Abs(Math.Sin(secondsDriven * BumpsPerSecond * Math.PI));
        taxi.Position = new(x, y, 0);
    }

    public Vector2 Measure(AvailableSpace available) => Size;

    /// <summary>Scales the picture so that it covers the whole area.</summary>
    public void Arrange(Vector2 area)
    {
        float scale = Math.Max(area.X / Size.X, area.Y / Size.Y);
        stage.Scale = new(direction * scale, scale, 1);
    }
}
