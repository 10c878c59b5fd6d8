using System.Numerics;
using SDL;
using SkiaSharp;
using Wemble.Host;

namespace Wemble.Desktop;

/// <summary>Draws the game into the window with OpenGL.</summary>
sealed class GlCanvas : IGraphicsDevice, IDisposable
{
    /// <summary>
    /// PERF: after this time the drawing library frees textures that the game no longer uses. Otherwise it would keep those of the map
    /// during a whole level, in case they can be reused.
    /// </summary>
    const int KeepUnusedMilliseconds = 3000;

    /// <summary>PERF: the size of each texture for letters. The default size takes more memory.</summary>
    const int GlyphTextureBytes = 2 << 20;

    /// <summary>A software driver has no more queues than this.</summary>
    const int MaxDriverQueues = 32;

    readonly GRGlInterface functions;
    readonly GRContext context;
    readonly Gl gl = new();
    readonly bool canCopyToWindow;
    GRBackendRenderTarget? windowTarget;
    SKSurface? windowSurface;
    SKSizeI windowSize;

    public GlCanvas()
    {
        functions = GRGlInterface.CreateOpenGl(FindFunction)
            ?? throw new NoWindowException("The graphics driver lacks functions of OpenGL that the game needs. A newer driver may help.");
        context = GRContext.CreateGl(functions, new() { GlyphCacheTextureMaximumBytes = GlyphTextureBytes })
            ?? throw new NoWindowException("The graphics driver could not be used for drawing. A newer driver may help.");
        context.SetResourceCacheLimit(64 << 20);  // for layers and letters; the game itself limits the memory of pictures
        IsSlow = gl.IsSoftware;
        CardName = gl.RendererName;
        canCopyToWindow = gl.CanCopy;
    }

    // Under X11 the driver returns EGL functions that crash, so the drawing library must not get them.
    static IntPtr FindFunction(string name) => name.StartsWith("egl", StringComparison.Ordinal) ? 0 : SDL3.SDL_GL_GetProcAddress(name);

    public SKCanvas Window { get; private set; } = null!;
    public bool IsSlow { get; }
    public string CardName { get; }

    /// <summary>PERF: compiles the shaders before the first picture, so that the first frames don't have to wait for them.</summary>
    public void WarmUp(Drawing drawing, Vector2 screenSize)
    {
        FitTo(screenSize);
        drawing.WarmUpShaders(this);
        context.Flush();
    }

    public void Draw(Run run)
    {
        FitTo(run.Get<Screen>().Size);
        run.Get<Drawing>().Paint(this);
        context.Flush();
        context.PurgeUnusedResources(KeepUnusedMilliseconds);
    }

    /// <summary>Makes a new surface for the window if its size has changed.</summary>
    void FitTo(Vector2 screenSize)
    {
        var newSize = new SKSizeI((int)screenSize.X, (int)screenSize.Y);
        if (newSize == windowSize) return;
        windowSurface?.Dispose();
        windowTarget?.Dispose();
        windowSize = newSize;
        windowTarget = new(newSize.Width, newSize.Height, sampleCount: 0, stencilBits: 0, new GRGlFramebufferInfo(0, Gl.Rgba8));
        windowSurface = SKSurface.Create(context, windowTarget, GRSurfaceOrigin.BottomLeft, SKColorType.Rgba8888, Snapshot.PixelLayout)
            ?? throw new NoWindowException("The window could not be drawn on. A newer graphics driver may help.");
        Window = windowSurface.Canvas;
    }

    public SKImage Upload(SKImage image) =>
        image.ToTextureImage(context, mipmapped: false, budgeted: false)
            ?? throw new InvalidOperationException("A page of pictures did not fit on the graphics card.");

    public IOffscreenSurface? NewSurface(SKSizeI size)
    {
        if (!canCopyToWindow) return null;  // the window could never show what is drawn on the surface
        context.Flush();
        var created = gl.NewTexture(size);
        context.ResetContext();  // tells the drawing library that settings of OpenGL were changed without it
        if (created == null) return null;
        var (texture, framebuffer) = created.Value;

        using var backendTexture = new GRBackendTexture(size.Width, size.Height, mipmapped: false,
            new GRGlTextureInfo(Gl.Texture2D, texture, Gl.Rgba8));
        var surface = SKSurface.Create(context, backendTexture, GRSurfaceOrigin.TopLeft, SKColorType.Rgba8888, Snapshot.PixelLayout);
        if (surface != null) return new OffscreenSurface(this, surface, texture, framebuffer);
        gl.DeleteTexture(texture, framebuffer);
        return null;
    }

    public void Copy(IOffscreenSurface from, IOffscreenSurface? to, ReadOnlySpan<(SKRectI From, SKRectI To)> areas)
    {
        context.Flush();  // what was drawn so far must be on the surface before it is copied
        gl.Copy(((OffscreenSurface)from).Framebuffer, (to as OffscreenSurface)?.Framebuffer ?? 0, windowSize.Height, areas);
        context.ResetContext(GRGlBackendState.RenderTarget | GRGlBackendState.View);
    }

    /// <summary>
    /// Makes the memory of drawn layers available for the next ones. With a software driver, this waits until everything is drawn. Without
    /// the wait, such a driver would use another queue for each flush, and each queue keeps its textures.
    /// </summary>
    public void FreeLayers() => context.Flush(submit: IsSlow, synchronous: IsSlow);

    public void FreeMemory(bool thoroughly)
    {
        context.Flush();
        context.PurgeUnlockedResources(scratchResourcesOnly: true);
        if (!thoroughly) return;
        if (IsSlow) FreeTexturesOfSoftwareDriver();
        ProcessMemory.ReturnFreeMemoryInBackground();
    }

    public void TidyUp() => ProcessMemory.CollectGarbage();

    /// <summary>
    /// Makes a software driver free old textures. Such a driver has many queues, and each of them keeps the textures of its last drawing
    /// until it gets another one. The player doesn't see what is drawn here, because the next frame covers it.
    /// </summary>
    void FreeTexturesOfSoftwareDriver()
    {
        for (int rectangles = 8; rectangles <= 64; rectangles *= 2)
        {
            bool haveAllQueuesDrawn = DrawInAllQueues(rectangles);
            if (haveAllQueuesDrawn) return;
        }
    }

    /// <summary>
    /// Gives each queue of the driver something to draw. The driver uses the other queues only while the first one is busy, so the first
    /// one gets a long drawing.
    /// </summary>
    /// <param name="rectangles">The length of the first drawing.</param>
    /// <returns>False if the first drawing was too short, so that some queues may have got nothing.</returns>
    bool DrawInAllQueues(int rectangles)
    {
        nint endOfFirst = StartLongDrawing(rectangles);
        for (int i = 1; i < MaxDriverQueues; i++) StartShortDrawing();
        bool isFirstStillBusy = !gl.TestAndDeleteFence(endOfFirst);  // always true if the driver doesn't support fences
        Finish();
        return isFirstStillBusy;
    }

    /// <param name="rectangles">How often the whole window is filled.</param>
    /// <returns>A fence at the end of the drawing.</returns>
    nint StartLongDrawing(int rectangles)
    {
        using var paint = new SKPaint { Color = SKColors.Black.WithAlpha(128) };
        for (int i = 0; i < rectangles; i++) Window.DrawRect(0, 0, windowSize.Width, windowSize.Height, paint);
        context.Flush();
        return gl.AddFence();
    }

    void StartShortDrawing()
    {
        using var paint = new SKPaint { Color = SKColors.Black.WithAlpha(128) };
        Window.DrawRect(0, 0, windowSize.Width, windowSize.Height / MaxDriverQueues, paint);
        context.Flush();
        gl.Flush();
    }

    /// <summary>Waits until everything has been drawn.</summary>
    public void Finish() => context.Flush(submit: true, synchronous: true);

    /// <summary>
    /// Returns a picture of the window. The drawing library can't do that, because it doesn't know what <see cref="Copy"/> has put there.
    /// </summary>
    public SKBitmap Read()
    {
        Finish();
        var picture = new SKBitmap(new SKImageInfo(windowSize.Width, windowSize.Height, SKColorType.Bgra8888, SKAlphaType.Opaque));
        var pixels = picture.GetPixelSpan();
        gl.Read(windowSize, pixels);
        context.ResetContext();  // tells the drawing library that gl.Read has changed settings of OpenGL

        // OpenGL returns the bottom row first. Swap the rows.
        int rowBytes = picture.RowBytes;
        Span<byte> temporary = new byte[rowBytes];
        for (int y = 0; y < windowSize.Height / 2; y++)
        {
            var upper = pixels.Slice(y * rowBytes, rowBytes);
            var lower = pixels.Slice((windowSize.Height - 1 - y) * rowBytes, rowBytes);
            upper.CopyTo(temporary);
            lower.CopyTo(upper);
            temporary.CopyTo(lower);
        }
        return picture;
    }

    public void Save(string file)
    {
        using var picture = Read();
        using var to = File.Create(file);
        picture.Encode(to, SKEncodedImageFormat.Png, 100);
    }

    public void Dispose()
    {
        windowSurface?.Dispose();
        windowTarget?.Dispose();
        context.Dispose();
        functions.Dispose();
    }

    sealed class OffscreenSurface(GlCanvas owner, SKSurface surface, uint texture, uint framebuffer) : IOffscreenSurface
    {
        public SKCanvas Canvas { get; } = surface.Canvas;
        public uint Framebuffer => framebuffer;

        public void Dispose()
        {
            owner.context.Flush();
            surface.Dispose();
            owner.gl.DeleteTexture(texture, framebuffer);
            owner.context.ResetContext();
        }
    }
}
