using System.Numerics;
using SDL;
using SkiaSharp;
using Wemble.Host;

namespace Wemble.Desktop;

/// <summary>Draws the run onto the window through GL.</summary>
sealed class GlCanvas : IGraphicsDevice, IDisposable
{
    /// <summary>PERF: the renderer keeps what the game let go of, in case one of that size is wanted again: a map's worth, all through a level.</summary>
    const int UnusedMilliseconds = 3000;

    /// <summary>PERF: for the store of letters, which grows in steps of this. The renderer's own are twice as large.</summary>
    const int MostOfLetters = 2 << 20;

    readonly GRGlGetProcedureAddressDelegate findFunction = FindFunction;  // kept: the driver calls it later too
    readonly GRGlInterface functions;
    readonly GRContext context;
    readonly Gl gl = new();
    readonly bool canCopy;
    GRBackendRenderTarget? target;
    SKSurface? surface;
    SKSizeI size;

    public GlCanvas()
    {
        functions = GRGlInterface.CreateOpenGl(findFunction) ?? throw new NoWindowException("The graphics driver lacks functions of OpenGL that the game needs. A newer driver may help.");
        context = GRContext.CreateGl(functions, new() { GlyphCacheTextureMaximumBytes = MostOfLetters }) ?? throw new NoWindowException("The graphics driver could not be used for drawing. A newer driver may help.");
        // Room for layers and letters. Pages of pictures are counted by the game itself; let go, they would fill this store too.
        context.SetResourceCacheLimit(64 << 20);
        (IsSlow, canCopy) = (gl.IsSoftware, gl.CanCopy);
    }

    // Asked for an EGL function under X11, the driver answers with one that crashes.
    static IntPtr FindFunction(string name) => name.StartsWith("egl", StringComparison.Ordinal) ? 0 : SDL3.SDL_GL_GetProcAddress(name);

    public SKCanvas Window { get; private set; } = null!;
    public bool IsSlow { get; }

    /// <summary>Before there is anything to draw.</summary>
    public void Rehearse(Drawing drawing, Vector2 window)
    {
        Fit(window);
        drawing.WarmUpShaders(this);
        context.Flush();
    }

    public void Draw(Run run)
    {
        Fit(run.Get<Screen>().Size);
        run.Get<Drawing>().Paint(this);
        context.Flush();
        context.PurgeUnusedResources(UnusedMilliseconds);
    }

    void Fit(Vector2 window)
    {
        var to = new SKSizeI((int)window.X, (int)window.Y);
        if (to == size) return;
        surface?.Dispose();
        target?.Dispose();
        size = to;
        target = new(to.Width, to.Height, 0, 0, new GRGlFramebufferInfo(0, Gl.Rgba8));
        surface = SKSurface.Create(context, target, GRSurfaceOrigin.BottomLeft, SKColorType.Rgba8888, Snapshot.PixelLayout)
            ?? throw new NoWindowException("The window could not be drawn on. A newer graphics driver may help.");
        Window = surface.Canvas;
    }

    public SKImage Upload(SKImage image) =>
        image.ToTextureImage(context, mipmapped: false, budgeted: false) ?? throw new InvalidOperationException("A page of pictures did not fit on the graphics card.");

    public IOffscreenSurface? NewSurface(SKSizeI size)
    {
        if (!canCopy) return null;
        context.Flush();
        var made = gl.NewSheet(size);
        context.ResetContext();
        if (made is not var (texture, frame)) return null;
        using var wrapped = new GRBackendTexture(size.Width, size.Height, false, new GRGlTextureInfo(Gl.Texture, texture, Gl.Rgba8));
        if (SKSurface.Create(context, wrapped, GRSurfaceOrigin.TopLeft, SKColorType.Rgba8888, Snapshot.PixelLayout) is { } pixels)
            return new Sheet(this, pixels, texture, frame);
        gl.DropSheet(texture, frame);
        return null;
    }

    public void Copy(IOffscreenSurface from, IOffscreenSurface? to, ReadOnlySpan<(SKRectI From, SKRectI To)> areas)
    {
        context.Flush();
        gl.Copy(((Sheet)from).Frame, (to as Sheet)?.Frame ?? 0, size.Height, areas);
        context.ResetContext(GRGlBackendState.RenderTarget | GRGlBackendState.View);
    }

    /// <summary>A driver without a card would begin a queue of work for each, see <see cref="StirQueues"/>, so that has to wait until they are painted.</summary>
    public void FreeLayers() => context.Flush(submit: IsSlow, synchronous: IsSlow);

    public void FreeMemory(bool thoroughly)
    {
        context.Flush();
        context.PurgeUnlockedResources(true);
        if (!thoroughly) return;
        if (IsSlow) StirQueues();
        ProcessMemory.GiveBackSoon();
    }

    public void TidyUp() => ProcessMemory.TidyUp();

    /// <summary>
    /// A driver without a card has many queues of work, and each holds the pages it last drew until it is used again. It takes the
    /// first that is free: that one gets work enough to stay busy until all others had their turn. On a busy machine it may be done
    /// sooner, and then gets more.
    /// </summary>
    void StirQueues()
    {
        const int fewest = 8, most = 64;
        for (int veils = fewest; veils <= most && !OutlastsOthers(veils); veils *= 2) { }
    }

    bool OutlastsOthers(int veilsOfFirst)
    {
        const int queues = 32;
        using var veil = new SKPaint { Color = SKColors.Black.WithAlpha(128) };
        for (int i = 0; i < veilsOfFirst; i++) Window.DrawRect(0, 0, size.Width, size.Height, veil);
        context.Flush();
        nint first = gl.Mark();
        for (int i = 1; i < queues; i++)
        {
            Window.DrawRect(0, 0, size.Width, size.Height / queues, veil);
            context.Flush();
            gl.Flush();
        }
        bool isBusy = !gl.HasPassed(first);
        Finish();
        return isBusy;
    }

    /// <summary>Waits until everything is really drawn.</summary>
    public void Finish() => context.Flush(submit: true, synchronous: true);

    /// <summary>What the window shows, read back from it: the renderer knows nothing of what was copied there.</summary>
    public SKBitmap Read()
    {
        Finish();
        var picture = new SKBitmap(new SKImageInfo(size.Width, size.Height, SKColorType.Bgra8888, SKAlphaType.Opaque));
        var pixels = picture.GetPixelSpan();
        gl.Read(size, pixels);
        context.ResetContext();
        Span<byte> spare = new byte[picture.RowBytes];
        for (int y = 0; y < size.Height / 2; y++)
        {
            Span<byte> upper = pixels.Slice(y * spare.Length, spare.Length), lower = pixels.Slice((size.Height - 1 - y) * spare.Length, spare.Length);
            upper.CopyTo(spare);
            lower.CopyTo(upper);
            spare.CopyTo(lower);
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
        surface?.Dispose();
        target?.Dispose();
        context.Dispose();
        functions.Dispose();
    }

    sealed class Sheet(GlCanvas owner, SKSurface surface, uint texture, uint frame) : IOffscreenSurface
    {
        public SKCanvas Canvas { get; } = surface.Canvas;
        public uint Frame => frame;

        public void Dispose()
        {
            owner.context.Flush();
            surface.Dispose();
            owner.gl.DropSheet(texture, frame);
            owner.context.ResetContext();
        }
    }
}
