using SkiaSharp;

namespace Wemble.Host;

/// <summary>
/// One large image that holds many pictures. Read when first drawn, or ahead of that on any thread. A window moves its pixels to the
/// graphics card; the copy in memory goes then.
/// </summary>
sealed class PicturePage(Func<SKImage> load, string group = "")
{
    readonly Lock reading = new();
    volatile SKImage? image;
    SKShader? shader;
    Task? ahead;

    /// <summary>The painter's.</summary>
    public ulong Number;

    /// <summary>The folder whose pictures it holds.</summary>
    public string Group => group;

    /// <summary>Seconds of the run when a window last showed something of it, or when it came to the card.</summary>
    public double LastShownAt { get; set; }

    /// <summary>A window has shown something of it since it was read.</summary>
    public bool WasSeen { get; set; }

    public bool IsRead => image != null;

    /// <summary>Another thread reads it.</summary>
    public bool IsBeingRead => ahead is { IsCompleted: false };

    /// <summary>It holds one background without a see-through pixel. Not known before it is read.</summary>
    public bool IsOpaque => image?.AlphaType == SKAlphaType.Opaque;

    public bool IsOnCard { get; private set; }

    /// <summary>So often a frame had to wait until it was read. That is felt: it should have been read ahead.</summary>
    public int BlockedFrames { get; private set; }

    public SKImage Read()
    {
        if (image is { } there) return there;
        lock (reading) return image ??= load();
    }

    /// <summary>
    /// Begins to read it on another thread. What fails there is told by whoever draws it. A sketch, which has no folder, is left to them
    /// altogether: what it is made of may lie on the card, and no other thread can read that back.
    /// </summary>
    public void StartReading()
    {
        if (!IsRead && group != "") ahead ??= Task.Run(Read);
    }

    /// <param name="easel">Null without a window.</param>
    public SKImage ImageFor(IGraphicsDevice? easel)
    {
        if (easel == null || IsOnCard) return Read();
        if (!IsRead) BlockedFrames++;
        lock (reading)
        {
            var read = Read();
            image = easel.Upload(read);
            if (image != read) read.Dispose();
            IsOnCard = true;
            return image;
        }
    }

    public SKShader ShaderFor(IGraphicsDevice? easel) =>
        shader ??= ImageFor(easel).ToShader(SKShaderTileMode.Clamp, SKShaderTileMode.Clamp, new SKSamplingOptions(SKFilterMode.Linear));

    public void Release()
    {
        lock (reading)
        {
            shader?.Dispose();
            image?.Dispose();
            (shader, image, ahead) = (null, null, null);
            IsOnCard = WasSeen = false;
        }
    }
}
