using System.Numerics;

namespace Wemble.Host;

/// <summary>Makes the area that reacts to taps as large as its part, but never smaller than a finger.</summary>
sealed class TapFit(TapArea area) : Component, IMeasured
{
    const float FingerSize = 84;

    public Vector2 Measure(AvailableSpace space) => default;
    public void Arrange(Vector2 size) => area.Size = Vector2.Max(Object.Find<PartLayout>()!.Size, new(FingerSize));
}
