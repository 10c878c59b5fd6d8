using SkiaSharp;

namespace Wemble.Host;

/// <summary>What drawing needs of a window and its graphics card.</summary>
public interface IGraphicsDevice
{
    SKCanvas Window { get; }

    /// <summary>The processor does the card's work: pixels are dear.</summary>
    bool IsSlow { get; }

    /// <summary>Brings pixels to the card.</summary>
    SKImage Upload(SKImage image);

    /// <summary>Null where sheets can't be copied: everything is then painted in each frame.</summary>
    IOffscreenSurface? NewSurface(SKSizeI size);

    /// <summary>Copies areas, after all that was painted so far; one that grows is smoothed.</summary>
    /// <param name="to">Null: the window.</param>
    void Copy(IOffscreenSurface from, IOffscreenSurface? to, ReadOnlySpan<(SKRectI From, SKRectI To)> areas);

    /// <summary>The memory of layers that were painted serves for the next ones.</summary>
    void FreeLayers();

    /// <summary>Pages were let go: the memory that they took is given back. It may spoil what the window shows.</summary>
    /// <param name="thoroughly">There is time for it.</param>
    void FreeMemory(bool thoroughly);

    /// <summary>A scene has given way to another, behind its cover: a good moment for what takes several frames.</summary>
    void TidyUp();
}

/// <summary>Pixels beside the window's, which stay from frame to frame.</summary>
public interface IOffscreenSurface : IDisposable
{
    SKCanvas Canvas { get; }
}
