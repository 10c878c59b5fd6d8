namespace Wemble.Host;

/// <summary>Pages that are read on other threads, perhaps for a window which has nothing to show yet.</summary>
public sealed class PagePreload
{
    // PERF: the game goes on beside it. With all processors it took longer to start.
    static readonly ParallelOptions half = new() { MaxDegreeOfParallelism = (Environment.ProcessorCount + 1) / 2 };

    readonly List<PicturePage> pages;

    internal PagePreload(List<PicturePage> pages)
    {
        this.pages = pages;
        Reading = Task.Run(() => Parallel.ForEach(pages, half, page => page.Read()));
    }

    public Task Reading { get; }

    /// <summary>Moves them to the card, on the window's thread, until that has something better to do.</summary>
    public void UploadTo(IGraphicsDevice easel, Func<bool> isNeeded)
    {
        foreach (var page in pages)
            if (isNeeded()) return;
            else page.ImageFor(easel);
    }
}
