using Wemble.Host;

namespace Wemble.Meta;

/// <summary>Shows the heart of the garden, from the house to the tea corner, in any window.</summary>
sealed class MapCamera(Camera camera) : Component
{
    const float Width = 2080, Height = 1170;

    protected override void Created()
    {
        Run.Get<Screen>().Changed += Fit;
        Fit();
    }

    protected override void Destroyed() => Run.Get<Screen>().Changed -= Fit;

    void Fit()
    {
        var screen = Run.Get<Screen>().Size;
        float height = Math.Max(Height, Width * screen.Y / screen.X);
        float most = Math.Min(Town.PaintedHeight, Town.PaintedWidth * screen.Y / screen.X);
        camera.Size = Math.Min(height, most) / 2 / Town.PixelsPerUnit;
    }
}
