namespace Wemble.Host;

/// <summary>Reads picture pages on other threads before they are drawn. This can start before the window is ready.</summary>
public sealed class PagePreload
{
    // PERF: uses half of the processors, because the game goes on starting meanwhile. With all of them the start took longer.
    static readonly ParallelOptions halfOfProcessors = new() { MaxDegreeOfParallelism = (Environment.ProcessorCount + 1) / 2 };

    readonly List<PicturePage> pages;

    internal PagePreload(List<PicturePage> pages)
    {
        this.pages = pages;
        Reading = Task.Run(() => Parallel.ForEach(pages, halfOfProcessors, page => page.Read()));
    }

    /// <summary>Ends when all pages are read.</summary>
    public Task Reading { get; }

    /// <summary>
    /// Uploads the pages to the graphics card, one by one. Called on the window's thread while it has nothing else to do.
    /// </summary>
    /// <param name="mustStop">Asked before each page. True if the thread has something else to do now.</param>
    public void UploadTo(IGraphicsDevice device, Func<bool> mustStop)
    {
        foreach (var page in pages)
        {
            if (mustStop()) return;
            page.ImageFor(device);
        }
    }
}
