using SkiaSharp;

namespace Wemble.Host;

/// <summary>
/// All pictures of the game by their names. Many small pictures lie together on one page, which is read when one of them is first drawn, or
/// earlier by <see cref="Preload(string[])"/>.
/// </summary>
public sealed class Pictures : IDisposable
{
    /// <summary>How many seconds a page stays on the graphics card while none of its pictures is shown.</summary>
    internal const double MaxSecondsUnseen = 2;

    /// <summary>The largest width and height of a downloaded picture.</summary>
    const int MaxSide = 4096;

    readonly Run run;
    readonly Dictionary<string, PictureEntry> entries;
    readonly Dictionary<string, Picture> madePictures = [];
    readonly Dictionary<string, PicturePage> pages = [];

    /// <summary>Pages that stay in memory however long they aren't shown.</summary>
    readonly HashSet<PicturePage> keptPages = [];
    string sceneOfLastFrame = "";
    bool mustReleaseUnseenPages, hasTimeToFreeMemory;

    public Pictures(Run run)
    {
        this.run = run;
        byte[] table = run.Get<Assets>().Load<byte[]>(PictureTable.File)
            ?? throw new FileNotFoundException("There is no table of pictures: run 'dotnet build content' in the source folder.");
        entries = PictureTable.Read(table).ToDictionary(e => e.Name);
    }

    /// <summary>The largest stored size that this window needs. The double size takes much memory, so only high windows get it.</summary>
    internal static float MaxDensity(float windowHeight) => windowHeight > 1200 ? 2 : 1;

    public bool Has(string name) => entries.ContainsKey(name);

    /// <summary>Returns the picture with this name. If there is none, the error is reported and a magenta square is returned.</summary>
    public Picture Of(string name)
    {
        if (madePictures.TryGetValue(name, out var picture)) return picture;
        picture = entries.TryGetValue(name, out var entry) ? Make(entry) : ReportMissing(name);
        madePictures[name] = picture;
        return picture;
    }

    Picture Make(PictureEntry entry) => new(entry.Name, entry.Width, entry.Height)
    {
        Anchor = entry.Anchor,
        DrawnArea = entry.DrawnArea,
        Stretch = entry.Stretch,
        HasRim = entry.HasRim,
        StoredSizes = [.. entry.StoredSizes.Select((size, i) =>
            new StoredPicture(PageOf(size.Page, entry.Group), size.Source, PictureTable.Densities[i]))],
    };

    PicturePage PageOf(string file, string group)
    {
        if (pages.TryGetValue(file, out var page)) return page;
        string path = run.Get<Assets>().FileOfPage(file);
        return pages[file] = new(() => Decode(path), group);
    }

    Picture ReportMissing(string name)
    {
        string fault = $"There is no picture '{name}': draw it as {name}.svg in content/pictures, or mend the name.";
        run.Report(new KeyNotFoundException(fault), "pictures");
        return new(name, 128, 128) { DrawnArea = new(0, 0, 128, 128), StoredSizes = [new(new(MakeMagentaSquare), new(0, 0, 128, 128), 1)] };
    }

    static SKImage MakeMagentaSquare()
    {
        using var bitmap = new SKBitmap(128, 128);
        bitmap.Erase(SKColors.Magenta);
        return SKImage.FromBitmap(bitmap);
    }

    /// <summary>The folders of the drawings. Pages contain only pictures of one group.</summary>
    public IEnumerable<string> Groups => entries.Values.Select(e => e.Group).Distinct().Order(StringComparer.Ordinal);

    /// <summary>The pictures of a group, sorted by name.</summary>
    public IEnumerable<Picture> InGroup(string group) =>
        entries.Values.Where(e => e.Group == group).OrderBy(e => e.Name, StringComparer.Ordinal).Select(e => Of(e.Name));

    /// <summary>Reads the pages of whole groups on other threads, so that no frame has to wait for them later.</summary>
    public Task Preload(params string[] groups) => Preload(groups.SelectMany(InGroup));

    /// <summary>Reads the pages of these pictures on other threads.</summary>
    public Task Preload(IEnumerable<Picture> pictures) => StartPreload(pictures).Reading;

    /// <summary>Like <see cref="Preload(IEnumerable{Picture})"/>. The result can also upload the pages to the graphics card.</summary>
    public PagePreload StartPreload(IEnumerable<Picture> pictures)
    {
        // Small pictures may also be shown smaller, for example while they fly, so all their sizes are read. Backgrounds are only shown
        // large.
        float density = MaxDensity(run.Get<Screen>().Size.Y);
        var wanted = pictures.SelectMany(p => p.StoredSizes.Where(s => p.IsLarge ? s.Density == density : s.Density <= density));
        return new([.. wanted.OrderByDescending(s => s.Density).Select(s => s.Page).Distinct()]);
    }

    /// <summary>Reads these pictures, and keeps them in memory even while they aren't shown, until the next call of this method.</summary>
    /// <param name="inSmallSize">
    /// Pictures of which only the smallest size is kept, which takes a quarter of the memory. It is shown until the sharp one is read.
    /// </param>
    public Task KeepLoaded(IReadOnlyList<Picture> pictures, IEnumerable<Picture> inSmallSize)
    {
        var smallPages = inSmallSize.Select(p => p.StoredSizes[0].Page).Distinct().ToList();
        keptPages.Clear();
        keptPages.UnionWith(pictures.SelectMany(p => p.StoredSizes).Select(s => s.Page));
        keptPages.UnionWith(smallPages);
        return Task.WhenAll(Preload(pictures), Task.Run(() => Parallel.ForEach(smallPages, page => page.Read())));
    }

    /// <summary>
    /// Adds the pictures of a download. If a picture of the same name exists already, it is replaced only if the pages of both
    /// belong to the same group: a download can't change pictures of other groups.
    /// </summary>
    /// <param name="pages">The pages that the download contains.</param>
    /// <returns>False if the table is damaged or a page is missing. Then nothing is added.</returns>
    public bool TryAddDownloaded(string tableFile, HashSet<string> pages)
    {
        var added = PictureTable.TryRead(File.ReadAllBytes(tableFile));
        if (added == null) return false;
        bool hasAllPages = added.TrueForAll(entry => entry.StoredSizes.All(size => pages.Contains(size.Page)));
        if (!hasAllPages) return false;
        foreach (var entry in added)
        {
            bool isKnown = entries.TryGetValue(entry.Name, out var known);
            bool mayAdd = !isKnown || GroupsOfPages(entry).SequenceEqual(GroupsOfPages(known!));
            if (!mayAdd) continue;
            entries[entry.Name] = entry;
            madePictures.Remove(entry.Name);
        }
        return true;
    }

    /// <summary>The group of each of the picture's pages, which is the page's name without its version.</summary>
    static IEnumerable<string> GroupsOfPages(PictureEntry entry) =>
        entry.StoredSizes.Select(size => PackFile.WithoutVersion(size.Page));

    /// <summary>Makes a picture from a downloaded image file. It is decoded on another thread.</summary>
    /// <returns>Null if the bytes are no image, or the image is too large.</returns>
    public async Task<Picture?> FromBytes(byte[] bytes)
    {
        using var codec = SKCodec.Create(new SKMemoryStream(bytes));
        if (codec == null) return null;
        var size = codec.Info.Size;
        bool isValid = size is { Width: > 0 and <= MaxSide, Height: > 0 and <= MaxSide };
        if (!isValid) return null;
        var page = new PicturePage(() => Decode(bytes), "downloaded");
        try { await run.ExternalWork(Task.Run(page.Read)); }
        catch (InvalidDataException) { return null; }
        string name = $"downloaded {pages.Count}";
        pages[name] = page;
        var whole = SKRect.Create(size.Width, size.Height);
        return new(name, size.Width, size.Height) { DrawnArea = whole, StoredSizes = [new(page, whole, 1)] };
    }

    /// <summary>Returns the pixels of a picture for use outside the game's own drawing, for example as the window's icon.</summary>
    public SKImage CopyPixels(string name)
    {
        var entry = entries[name];
        var largest = entry.StoredSizes[^1];
        float density = PictureTable.Densities[^1];
        using var page = Decode(run.Get<Assets>().FileOfPage(largest.Page));
        using var surface = SKSurface.Create(new SKImageInfo((int)(entry.Width * density), (int)(entry.Height * density)))!;
        surface.Canvas.Scale(density);
        surface.Canvas.DrawImage(page, largest.Source, entry.DrawnArea, new SKSamplingOptions(SKFilterMode.Linear));
        return surface.Snapshot();
    }

    /// <summary>Whether this file on the disk is a complete picture.</summary>
    public static bool CanDecode(string file)
    {
        try { Decode(file).Dispose(); }
        catch (InvalidDataException) { return false; }
        return true;
    }

    /// <summary>
    /// Reads an image file and decodes it at once. Otherwise the renderer would decode it only when the page is drawn, and delay that
    /// frame. PERF: the pixels are decoded directly into the image's own memory. An SKImage that decodes itself needs twice the memory
    /// meanwhile.
    /// </summary>
    static SKImage Decode(string path)
    {
        using var codec = SKCodec.Create(path) ?? throw Damaged(path);
        using var pixels = new SKBitmap(codec.Info.WithAlphaType(codec.Info.IsOpaque ? SKAlphaType.Opaque : SKAlphaType.Premul));
        if (codec.GetPixels(pixels.Info, pixels.GetPixels()) != SKCodecResult.Success) throw Damaged(path);
        pixels.SetImmutable();  // otherwise the image would copy them
        return SKImage.FromBitmap(pixels);
    }

    static InvalidDataException Damaged(string path) =>
        new($"{path} is no whole picture: delete the folder of the built content and build again.");

    static SKImage Decode(byte[] bytes)
    {
        using var encoded = SKImage.FromEncodedData(bytes);
        return encoded?.ToRasterImage(ensurePixelData: true) ?? throw new InvalidDataException("These bytes are no picture.");
    }

    /// <summary>
    /// Called before a window draws a frame. Starts to read the pages that the frame needs, releases pages that aren't shown any more, and
    /// then moves one preloaded page to the graphics card. Only one, because several would delay the frame noticeably.
    /// </summary>
    /// <returns>The uploaded page, if an open scene has registered its group.</returns>
    internal PicturePage? ManagePages(ReadOnlySpan<DrawCommand> frame, IGraphicsDevice device)
    {
        double now = run.Clock.Real;
        foreach (ref readonly var command in frame)
        {
            var page = command.Page;
            if (page == null) continue;
            page.LastShownAt = now;
            page.WasShown = true;
            page.StartReading();  // on other threads, so that several missing pages are read at the same time
        }

        bool sceneChanged = sceneOfLastFrame != run.Scenes.Active;
        bool anyReleased = false;
        PicturePage? toUpload = null;
        foreach (var page in pages.Values)
        {
            // Pages that this frame shows are uploaded when they are drawn. The first frame of a scene has enough to do without more.
            bool canUpload = page.IsRead && !page.IsOnGraphicsCard && page.LastShownAt < now && !sceneChanged;
            if (canUpload) toUpload ??= page;
            if (!page.IsOnGraphicsCard || !MayRelease(page, now, sceneChanged)) continue;
            page.Release();
            anyReleased = true;
        }
        if (anyReleased)
        {
            SKGraphics.PurgeResourceCache();  // the renderer keeps copies of pages that were used for a Sketch
            device.FreeMemory(sceneChanged || hasTimeToFreeMemory);
        }
        if (sceneChanged && sceneOfLastFrame != "") device.TidyUp();
        sceneOfLastFrame = run.Scenes.Active;
        mustReleaseUnseenPages = false;
        hasTimeToFreeMemory = false;

        if (toUpload == null) return null;
        toUpload.LastShownAt = now;  // otherwise the next frame could release it
        toUpload.ImageFor(device);
        return run.Scenes.Needs(toUpload.Group) ? toUpload : null;
    }

    /// <summary>
    /// Whether a page has not been shown for long enough. When a scene has ended, pages that were shown before are released at once. Pages
    /// that an open scene has registered always stay.
    /// </summary>
    bool MayRelease(PicturePage page, double now, bool sceneChanged)
    {
        bool atOnce = (sceneChanged || mustReleaseUnseenPages) && page.WasShown;
        if (now - page.LastShownAt <= (atOnce ? 0 : MaxSecondsUnseen)) return false;
        return !run.Scenes.Needs(page.Group) && !keptPages.Contains(page);
    }

    /// <summary>
    /// Makes the next frame release the pages that were shown before and aren't any more. Normally they stay for
    /// <see cref="MaxSecondsUnseen"/>. Called when the loading screen appears, to make room for its pictures, when it has disappeared, and
    /// after a film.
    /// </summary>
    /// <param name="thoroughly">Whether there is time to give all free memory back to the system, because nothing is moving.</param>
    public void ReleaseUnseenPages(bool thoroughly)
    {
        mustReleaseUnseenPages = true;
        hasTimeToFreeMemory = thoroughly;
    }

    /// <summary>For measurements: the groups whose pages were read so late that a frame had to wait, once for each such frame.</summary>
    internal IEnumerable<string> BlockingGroups => pages.Values.SelectMany(page => Enumerable.Repeat(page.Group, page.BlockedFrames));

    public void Dispose()
    {
        foreach (var page in pages.Values) page.Release();
    }
}
