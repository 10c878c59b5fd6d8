using SkiaSharp;

namespace Wemble.Host;

/// <summary>
/// A large image that contains many pictures. It is read when one of them is first drawn, or before that on another thread. When a window
/// draws it, the image is moved to the graphics card.
/// </summary>
/// <param name="group">The folder of its pictures. Empty for the page of a <see cref="Sketch"/>.</param>
sealed class PicturePage(Func<SKImage> load, string group = "")
{
    readonly Lock readLock = new();
    volatile SKImage? image;
    SKShader? shader;
    Task? reading;

    /// <summary>Whether the thread that <see cref="StartReading"/> has started should still read the page. False after a release.</summary>
    volatile bool isReadingWanted;

    /// <summary>Its <see cref="DrawParameters.ContentNumber"/> in drawing commands. The painter sets it at the first drawing.</summary>
    public ulong Number;

    public string Group => group;

    /// <summary>When a window last showed one of its pictures, or when it was uploaded. In seconds of the run's real time.</summary>
    public double LastShownAt { get; set; }

    /// <summary>Whether a window has shown one of its pictures since it was read.</summary>
    public bool WasShown { get; set; }

    public bool IsRead => image != null;

    /// <summary>Whether another thread is reading it.</summary>
    public bool IsBeingRead => reading is { IsCompleted: false };

    /// <summary>Whether it is a background without transparent pixels. False as long as it isn't read.</summary>
    public bool IsOpaque => image?.AlphaType == SKAlphaType.Opaque;

    /// <summary>Whether its image is on the graphics card.</summary>
    public bool IsOnGraphicsCard { get; private set; }

    /// <summary>How many frames had to wait until it was read. Players notice that, so it should have been preloaded.</summary>
    public int BlockedFrames { get; private set; }

    /// <summary>Returns the image, and reads it first if necessary. Can be called from any thread.</summary>
    public SKImage Read()
    {
        var known = image;
        if (known != null) return known;
        lock (readLock) return image ??= load();
    }

    /// <summary>
    /// Starts to read it on another thread. If that fails, the error is reported when the page is drawn. Pages of sketches are not read
    /// here: they may contain images that are on the graphics card, and only the window's thread can read those.
    /// </summary>
    public void StartReading()
    {
        if (IsRead || group == "" || reading != null) return;
        isReadingWanted = true;
        reading = Task.Run(ReadIfWanted);
    }

    /// <summary>
    /// Reads the page unless it was released meanwhile. On a busy computer this may begin late, when the page has been read, shown and
    /// released already.
    /// </summary>
    void ReadIfWanted()
    {
        lock (readLock)
        {
            if (isReadingWanted) Read();
        }
    }

    /// <summary>Returns the image for drawing. It is uploaded to the graphics card if there is one.</summary>
    /// <param name="device">Null without a window.</param>
    public SKImage ImageFor(IGraphicsDevice? device)
    {
        if (device == null) return Read();
        if (IsOnGraphicsCard) return image!;
        if (!IsRead) BlockedFrames++;  // for measurements: this frame has to wait
        lock (readLock)
        {
            var inMemory = Read();
            image = device.Upload(inMemory);
            if (image != inMemory) inMemory.Dispose();  // Upload may return the same image
            IsOnGraphicsCard = true;
            return image;
        }
    }

    public SKShader ShaderFor(IGraphicsDevice? device) =>
        shader ??= ImageFor(device).ToShader(SKShaderTileMode.Clamp, SKShaderTileMode.Clamp, new SKSamplingOptions(SKFilterMode.Linear));

    /// <summary>Frees the image. It is read again when it is needed again.</summary>
    public void Release()
    {
        lock (readLock)
        {
            shader?.Dispose();
            image?.Dispose();
            shader = null;
            image = null;
            reading = null;
            isReadingWanted = false;
            IsOnGraphicsCard = false;
            WasShown = false;
        }
    }
}
