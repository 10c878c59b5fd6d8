using System.Numerics;

namespace Wemble.Ui;

/// <summary>Shows a share and glides to a new one.</summary>
public sealed class ProgressBar(Component fill, Func<float> share) : Component, IMeasured
{
    // In the drawings the fill is this much lower than its track; its round ends need their room.
    const float FillHeight = .732f, LeastWidth = 1.1f, PerSecond = 7;

    float shown = float.NaN;
    bool glides = true;

    /// <summary>Where the fill ends: sparks and flying things go there.</summary>
    public Component Fill { get; } = fill;

    /// <summary>For a share that moves evenly by itself: it stands where the words beside it say.</summary>
    public ProgressBar WithoutGliding()
    {
        glides = false;
        return this;
    }

    protected override void LateFrame()
    {
        float goal = Math.Clamp(share(), 0, 1);
        if (!glides || float.IsNaN(shown) || Math.Abs(goal - shown) < .002f) shown = goal;
        else shown += (goal - shown) * (1 - MathF.Exp(-PerSecond * (float)Clock.Delta));
        Fill.Object.Active = shown > 0;
    }

    public Vector2 Measure(AvailableSpace room)
    {
        var seat = this.Seat();
        float height = seat.Height ?? room.Height, width = seat.Width ?? room.Width;
        Fill.Size(Math.Max(height * LeastWidth, width * (float.IsNaN(shown) ? share() : shown)), height * FillHeight);
        return default;
    }

    public void Arrange(Vector2 size) { }
}
