using System.Numerics;

namespace Wemble.Ui;

/// <summary>A bar that shows a progress from 0 to 1. When the progress changes, the bar glides to the new value.</summary>
/// <param name="progress">Asked in every frame.</param>
public sealed class ProgressBar(Component fill, Func<float> progress) : Component, IMeasured
{
    // The height and the smallest width of the fill, as shares of the bar's height. If the fill were narrower, its round ends would be
    // squeezed.
    const float FillHeight = .732f, MinFillWidth = 1.1f;

    const float GlideSpeed = 7;

    /// <summary>The progress that the bar shows now. NaN before the first frame.</summary>
    float shown = float.NaN;
    bool glides = true;

    /// <summary>The filled part of the bar. Sparks and flying pictures can aim at its end.</summary>
    public Component Fill { get; } = fill;

    /// <summary>
    /// Shows each new value at once. Use it for a progress that already moves smoothly. The bar would lag behind its text otherwise.
    /// </summary>
    public ProgressBar WithoutGliding()
    {
        glides = false;
        return this;
    }

    protected override void LateFrame()
    {
        float goal = Math.Clamp(progress(), 0, 1);
        bool isFirstFrame = float.IsNaN(shown);
        if (!glides || isFirstFrame || Math.Abs(goal - shown) < .002f) shown = goal;
        else shown += (goal - shown) * (1 - MathF.Exp(-GlideSpeed * (float)Clock.Delta));  // as fast at every frame rate
        Fill.Object.Active = shown > 0;
    }

    public Vector2 Measure(AvailableSpace available)
    {
        var layout = this.Layout();
        float height = layout.Height ?? available.Height, width = layout.Width ?? available.Width;
        float shownNow = float.IsNaN(shown) ? progress() : shown;
        Fill.Size(Math.Max(height * MinFillWidth, width * shownNow), height * FillHeight);
        return default;  // the code that makes the bar sets its size
    }

    public void Arrange(Vector2 size) { }
}
