using System.Numerics;
using SDL;
using SkiaSharp;
using Wemble.Host;

namespace Wemble.Desktop;

/// <summary>Draws the run onto the window through GL.</summary>
sealed class GlCanvas : IDisposable
{
    const uint Rgba8 = 0x8058;

    /// <summary>PERF: the renderer keeps what the game let go of, in case one of that size is wanted again: a map's worth, all through a level.</summary>
    const int UnusedMilliseconds = 3000;

    readonly GRGlGetProcedureAddressDelegate findFunction = FindFunction;  // kept: the driver calls it later too
    readonly GRGlInterface functions;
    readonly GRContext context;
    readonly Func<SKImage, SKImage> upload;
    GRBackendRenderTarget? target;
    SKSurface? surface;
    Vector2 size;

    public GlCanvas()
    {
        functions = GRGlInterface.CreateOpenGl(findFunction) ?? throw new NoWindowException("The graphics driver lacks functions of OpenGL that the game needs. A newer driver may help.");
        context = GRContext.CreateGl(functions) ?? throw new NoWindowException("The graphics driver could not be used for drawing. A newer driver may help.");
        // Room for layers and letters. Pages of pictures are counted by the game itself; let go, they would fill this store too.
        context.SetResourceCacheLimit(64 << 20);
        upload = picture => picture.ToTextureImage(context, mipmapped: false, budgeted: false) ?? throw new InvalidOperationException("A page of pictures did not fit on the graphics card.");
    }

    // Asked for an EGL function under X11, the driver answers with one that crashes.
    static IntPtr FindFunction(string name) => name.StartsWith("egl", StringComparison.Ordinal) ? 0 : SDL3.SDL_GL_GetProcAddress(name);

    public void Draw(Run run)
    {
        var screen = run.Get<Screen>().Size;
        if (surface == null || screen != size) Resize(screen);
        surface!.Canvas.Clear(SKColors.Black);
        run.Get<Drawing>().Paint(surface.Canvas, upload);
        context.Flush();
        context.PurgeUnusedResources(UnusedMilliseconds);
    }

    void Resize(Vector2 to)
    {
        surface?.Dispose();
        target?.Dispose();
        size = to;
        target = new((int)to.X, (int)to.Y, 0, 8, new GRGlFramebufferInfo(0, Rgba8));
        surface = SKSurface.Create(context, target, GRSurfaceOrigin.BottomLeft, SKColorType.Rgba8888, Snapshot.PixelLayout)
            ?? throw new NoWindowException("The window could not be drawn on. A newer graphics driver may help.");
    }

    /// <summary>Waits until everything is really drawn.</summary>
    public void Finish() => context.Flush(submit: true, synchronous: true);

    /// <summary>What the window shows, read back from it.</summary>
    public void Save(string file)
    {
        Finish();
        using var picture = surface!.Snapshot();
        using var pixels = picture.ToRasterImage(ensurePixelData: true);
        using var png = pixels.Encode(SKEncodedImageFormat.Png, 100);
        using var to = File.Create(file);
        png.SaveTo(to);
    }

    public void Dispose()
    {
        surface?.Dispose();
        target?.Dispose();
        context.Dispose();
        functions.Dispose();
    }
}
