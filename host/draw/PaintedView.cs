using SkiaSharp;

namespace Wemble.Host;

/// <summary>A picture as large as the view, painted while the game runs.</summary>
/// <param name="Pages">What it was painted from. They stay on the card as long as it is shown: the next change needs them at once.</param>
sealed record PaintedView(SKImage Picture, PicturePage[] Pages) : IDisposable
{
    public void Dispose() => Picture.Dispose();
}
