using SkiaSharp;

namespace Wemble.Host;

/// <summary>
/// One large image that holds many pictures. Read when first drawn, or ahead of that on any thread. A window moves its pixels to the
/// graphics card; the copy in memory goes then.
/// </summary>
sealed class PicturePage(Func<SKImage> load, string group = "")
{
    readonly Lock reading = new();
    SKImage? image;
    bool isOnCard;

    /// <summary>The folder whose pictures it holds.</summary>
    public string Group => group;

    /// <summary>Seconds of the run when it was last drawn on a card.</summary>
    public double LastDrawn { get; set; }

    public SKImage Image => image ?? Read();

    public SKImage Read()
    {
        lock (reading) return image ??= load();
    }

    /// <summary>Read, but not on the card yet.</summary>
    public bool IsWaiting => image != null && !isOnCard;

    public bool IsOnCard => isOnCard;

    public SKImage OnCard(Func<SKImage, SKImage> upload, double now)
    {
        LastDrawn = now;
        if (isOnCard) return image!;
        lock (reading)
        {
            var read = image ?? load();
            image = upload(read);
            read.Dispose();
            isOnCard = true;
            return image;
        }
    }

    public void Release()
    {
        lock (reading)
        {
            image?.Dispose();
            image = null;
            isOnCard = false;
        }
    }
}
