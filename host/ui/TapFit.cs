using System.Numerics;

namespace Wemble.Host;

/// <summary>Keeps the place to tap as large as the part, and never smaller than a finger.</summary>
sealed class TapFit(TapArea area) : Component, IMeasured
{
    const float Finger = 84;

    public Vector2 Measure(AvailableSpace room) => default;
    public void Arrange(Vector2 size) => area.Size = Vector2.Max(Object.Find<Seat>()!.Size, new(Finger));
}
