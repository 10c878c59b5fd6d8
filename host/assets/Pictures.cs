using SkiaSharp;

namespace Wemble.Host;

/// <summary>All pictures of the game by their plain names. Their pages are read when first drawn, or ahead by group.</summary>
public sealed class Pictures : IDisposable
{
    internal const double SecondsUnseen = 2;
    const int LongestSide = 4096;

    readonly Run run;
    readonly Dictionary<string, PictureEntry> entries;
    readonly Dictionary<string, Picture> made = [];
    readonly Dictionary<string, PicturePage> pages = [];
    readonly HashSet<PicturePage> kept = [];
    string scene = "";
    bool dropsUnseen, dropsThoroughly;

    public Pictures(Run run)
    {
        this.run = run;
        byte[] table = run.Get<Assets>().Load<byte[]>(PictureTable.File)
            ?? throw new FileNotFoundException("There is no table of pictures: run 'dotnet build content' in the source folder.");
        entries = PictureTable.Read(table).ToDictionary(e => e.Name);
    }

    /// <summary>The large set is worth its memory only where the window is higher than the pictures were made for.</summary>
    internal static float MaxDensity(float windowHeight) => windowHeight > 1200 ? 2 : 1;

    /// <summary>
    /// A download brings this table and these pages: its pictures are known from now on. Those that the game or another download has in
    /// other folders stay as they are.
    /// </summary>
    /// <returns>False: it is no whole table, or lacks pages. Nothing has changed.</returns>
    public bool TryAddDownloaded(string tableFile, HashSet<string> pages)
    {
        if (PictureTable.TryRead(File.ReadAllBytes(tableFile)) is not { } brought || !brought.TrueForAll(entry => entry.Cuts.All(cut => pages.Contains(cut.Page)))) return false;
        foreach (var entry in brought)
        {
            if (entries.TryGetValue(entry.Name, out var known) && !FoldersOf(entry).SequenceEqual(FoldersOf(known))) continue;
            entries[entry.Name] = entry;
            made.Remove(entry.Name);
        }
        return true;
    }

    static IEnumerable<string> FoldersOf(PictureEntry entry) => entry.Cuts.Select(cut => PackFile.WithoutVersion(cut.Page));

    /// <summary>Whether this page can be drawn to its last line.</summary>
    public static bool CanDecode(string page)
    {
        try { Decode(page).Dispose(); }
        catch (InvalidDataException) { return false; }
        return true;
    }

    public bool Has(string name) => entries.ContainsKey(name);

    /// <summary>A missing picture is logged and glaring; in a strict run it is an error.</summary>
    public Picture Of(string name)
    {
        if (made.TryGetValue(name, out var picture)) return picture;
        picture = entries.TryGetValue(name, out var entry) ? Make(entry) : Missing(name);
        made[name] = picture;
        return picture;
    }

    public IEnumerable<string> Groups => entries.Values.Select(e => e.Group).Distinct().Order(StringComparer.Ordinal);

    /// <summary>The groups for whose pages a frame had to wait, once for each time.</summary>
    internal IEnumerable<string> BlockingGroups => pages.Values.SelectMany(page => Enumerable.Repeat(page.Group, page.BlockedFrames));

    /// <summary>The pictures of a folder, in the order of their names.</summary>
    public IEnumerable<Picture> InGroup(string group) =>
        entries.Values.Where(e => e.Group == group).OrderBy(e => e.Name, StringComparer.Ordinal).Select(e => Of(e.Name));

    /// <summary>Reads the pages of whole groups on other threads, so that nothing is decoded while the game moves.</summary>
    public Task Preload(params string[] groups) => Preload(groups.SelectMany(InGroup));

    /// <summary>The same for the pages of some pictures.</summary>
    public Task Preload(IEnumerable<Picture> pictures) => StartPreload(pictures).Reading;

    public PagePreload StartPreload(IEnumerable<Picture> pictures)
    {
        // Whatever bursts or flies is seen small too; a background is not.
        float most = MaxDensity(run.Get<Screen>().Size.Y);
        var wanted = pictures.SelectMany(p => p.StoredSizes.Where(s => p.IsLarge ? s.Density == most : s.Density <= most));
        return new([.. wanted.OrderByDescending(s => s.Density).Select(s => s.Page).Distinct()]);
    }

    /// <summary>Reads them ahead, and keeps them however long they are not seen: until the next call.</summary>
    /// <param name="roughly">Of these only the smallest size, which is a quarter of their memory: it shows until the sharp one has been read.</param>
    public Task KeepLoaded(IReadOnlyList<Picture> pictures, IEnumerable<Picture> roughly)
    {
        var small = roughly.Select(p => p.StoredSizes[0].Page).Distinct().ToList();
        kept.Clear();
        kept.UnionWith(pictures.SelectMany(p => p.StoredSizes).Select(s => s.Page));
        kept.UnionWith(small);
        return Task.WhenAll(Preload(pictures), Task.Run(() => Parallel.ForEach(small, page => page.Read())));
    }

    /// <summary>What isn't shown any more goes now, not a while later: when a cover comes, to make room for its pictures, and when it has gone.</summary>
    /// <param name="thoroughly">There is time for it: nothing moves yet.</param>
    public void ReleaseUnseenPages(bool thoroughly) => (dropsUnseen, dropsThoroughly) = (true, thoroughly);

    /// <summary>The pixels of one picture, for what lies outside the game's own drawing. Its folder should hold little else: the whole page is read.</summary>
    public SKImage Copy(string name)
    {
        var entry = entries[name];
        var cut = entry.Cuts[^1];
        float density = PictureTable.Densities[entry.Cuts.Length - 1];
        using var page = Decode(run.Get<Assets>().FileOf(cut.Page));
        using var surface = SKSurface.Create(new SKImageInfo((int)(entry.Width * density), (int)(entry.Height * density)))!;
        surface.Canvas.Scale(density);
        surface.Canvas.DrawImage(page, cut.Source, entry.DrawnArea, new SKSamplingOptions(SKFilterMode.Linear));
        return surface.Snapshot();
    }

    /// <summary>A picture that came from outside, decoded on another thread. Null for bytes that are none, or one that is too large.</summary>
    public async Task<Picture?> FromBytes(byte[] bytes)
    {
        using var codec = SKCodec.Create(new SKMemoryStream(bytes));
        if (codec?.Info is not { Width: > 0 and <= LongestSide, Height: > 0 and <= LongestSide } size) return null;
        var page = new PicturePage(() => Decode(bytes), "downloaded");
        try { await run.ExternalWork(Task.Run(page.Read)); }
        catch (InvalidDataException) { return null; }
        string name = $"downloaded {pages.Count}";
        pages[name] = page;
        var whole = SKRect.Create(size.Width, size.Height);
        return new(name, size.Width, size.Height) { DrawnArea = whole, StoredSizes = [new(page, whole, 1)] };
    }

    static SKImage Decode(byte[] bytes)
    {
        using var packed = SKImage.FromEncodedData(bytes);
        return packed?.ToRasterImage(ensurePixelData: true) ?? throw new InvalidDataException("These bytes are no picture.");
    }

    Picture Make(PictureEntry entry) => new(entry.Name, entry.Width, entry.Height)
    {
        Anchor = entry.Anchor,
        DrawnArea = entry.DrawnArea,
        Stretch = entry.Stretch,
        HasRim = entry.HasRim,
        StoredSizes = [.. entry.Cuts.Select((cut, i) => new StoredPicture(Page(cut.Page, entry.Group), cut.Source, PictureTable.Densities[i]))],
    };

    PicturePage Page(string file, string group)
    {
        if (pages.TryGetValue(file, out var page)) return page;
        string path = run.Get<Assets>().FileOf(file);
        return pages[file] = new(() => Decode(path), group);
    }

    /// <summary>
    /// All of it at once: the renderer would wait with the work until the page is drawn. PERF: and straight to where it stays: an image
    /// that unpacks itself does so beside its own pixels, and each page that is being read takes its memory twice.
    /// </summary>
    static SKImage Decode(string path)
    {
        using var codec = SKCodec.Create(path) ?? throw Damaged(path);
        using var pixels = new SKBitmap(codec.Info.WithAlphaType(codec.Info.IsOpaque ? SKAlphaType.Opaque : SKAlphaType.Premul));
        if (codec.GetPixels(pixels.Info, pixels.GetPixels()) != SKCodecResult.Success) throw Damaged(path);
        pixels.SetImmutable();  // else the image would copy it
        return SKImage.FromBitmap(pixels);
    }

    static InvalidDataException Damaged(string path) => new($"{path} is no whole picture: delete the folder of the built content and build again.");

    /// <summary>
    /// Before a window draws: lets go of pages that nothing shows any more, a while after their dialog closed and at once when their
    /// scene ends. What an open scene has asked for stays, also while it isn't seen. Then one page that was read ahead moves to the card;
    /// several would be felt.
    /// </summary>
    /// <returns>That page, if a scene has asked for it.</returns>
    internal PicturePage? ManagePages(ReadOnlySpan<DrawCommand> frame, IGraphicsDevice easel)
    {
        double now = run.Clock.Real;
        foreach (ref readonly var stroke in frame)
        {
            if (stroke.Page is not { } page) continue;
            (page.LastShownAt, page.WasSeen) = (now, true);
            page.StartReading();  // side by side, where a frame lacks several
        }

        bool sceneEnded = scene != run.Scenes.Active, released = false;
        PicturePage? waiting = null;
        foreach (var page in pages.Values)
        {
            if (!sceneEnded && page.IsRead && !page.IsOnCard && page.LastShownAt < now) waiting ??= page;  // a scene's first frame has enough to do
            double patience = (sceneEnded || dropsUnseen) && page.WasSeen ? 0 : SecondsUnseen;
            if (!page.IsOnCard || now - page.LastShownAt <= patience || run.Scenes.Needs(page.Group) || kept.Contains(page)) continue;
            page.Release();
            released = true;
        }
        if (released)
        {
            SKGraphics.PurgeResourceCache();  // the renderer keeps copies of pages that were read back to sketch on them
            easel.FreeMemory(sceneEnded || dropsThoroughly);
        }
        if (sceneEnded && scene != "") easel.TidyUp();
        (scene, dropsUnseen, dropsThoroughly) = (run.Scenes.Active, false, false);
        if (waiting == null) return null;
        waiting.LastShownAt = now;
        waiting.ImageFor(easel);
        return run.Scenes.Needs(waiting.Group) ? waiting : null;
    }

    Picture Missing(string name)
    {
        run.Report(new KeyNotFoundException($"There is no picture '{name}': draw it as {name}.svg in content/pictures, or mend the name."), "pictures");
        return new(name, 128, 128) { DrawnArea = new(0, 0, 128, 128), StoredSizes = [new(new(MakeGlaring), new(0, 0, 128, 128), 1)] };
    }

    static SKImage MakeGlaring()
    {
        using var bitmap = new SKBitmap(128, 128);
        bitmap.Erase(SKColors.Magenta);
        return SKImage.FromBitmap(bitmap);
    }

    public void Dispose()
    {
        foreach (var page in pages.Values) page.Release();
    }
}
