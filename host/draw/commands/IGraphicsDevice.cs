using SkiaSharp;

namespace Wemble.Host;

/// <summary>What drawing needs of a window and its graphics card.</summary>
public interface IGraphicsDevice
{
    /// <summary>The canvas of the window.</summary>
    SKCanvas Window { get; }

    /// <summary>Whether there is no graphics card, so that the processor draws and each pixel takes time.</summary>
    bool IsSlow { get; }

    /// <summary>Copies an image to the graphics card.</summary>
    SKImage Upload(SKImage image);

    /// <summary>Returns null if areas can't be copied between surfaces, or if there is too little memory.</summary>
    IOffscreenSurface? NewSurface(SKSizeI size);

    /// <summary>
    /// Copies areas, with everything that was drawn on them so far. If the target area is larger, the pixels are stretched smoothly.
    /// </summary>
    /// <param name="to">Null for the window.</param>
    void Copy(IOffscreenSurface from, IOffscreenSurface? to, ReadOnlySpan<(SKRectI From, SKRectI To)> areas);

    /// <summary>Lets the next layers use the memory of those that were drawn.</summary>
    void FreeLayers();

    /// <summary>Called after images were released. Gives their memory back. What the window shows may be damaged by this.</summary>
    /// <param name="thoroughly">Whether there is time to give back as much as possible.</param>
    void FreeMemory(bool thoroughly);

    /// <summary>
    /// Collects garbage and returns memory to the system, which takes as long as several frames. Called when another scene has just opened,
    /// because the loading screen still hides the pause.
    /// </summary>
    void TidyUp();
}

/// <summary>An image beside the window that can be drawn on and keeps its pixels.</summary>
public interface IOffscreenSurface : IDisposable
{
    SKCanvas Canvas { get; }
}
