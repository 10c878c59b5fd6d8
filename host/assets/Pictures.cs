using SkiaSharp;

namespace Wemble.Host;

/// <summary>All pictures of the game by their plain names. Their pages are read when first drawn, or ahead by group.</summary>
public sealed class Pictures : IDisposable
{
    readonly Run run;
    readonly Dictionary<string, PictureEntry> entries;
    readonly Dictionary<string, Picture> made = [];
    readonly Dictionary<string, PicturePage> pages = [];

    public Pictures(Run run)
    {
        this.run = run;
        byte[] table = run.Get<Assets>().Load<byte[]>(PictureTable.File)
            ?? throw new FileNotFoundException("There is no table of pictures: run 'dotnet build content' in the source folder.");
        entries = PictureTable.Read(table).ToDictionary(e => e.Name);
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

    /// <summary>The pictures of a folder, in the order of their names.</summary>
    public IEnumerable<Picture> InGroup(string group) =>
        entries.Values.Where(e => e.Group == group).OrderBy(e => e.Name, StringComparer.Ordinal).Select(e => Of(e.Name));

    /// <summary>Reads the pages of whole groups on other threads, so that nothing is decoded while the game moves.</summary>
    public Task Ready(params string[] groups) => Ready(groups.SelectMany(InGroup));

    /// <summary>The same for the pages of some pictures.</summary>
    public Task Ready(IEnumerable<Picture> pictures)
    {
        int density = run.Get<Screen>().Size.Y > 1200 ? 2 : 1;
        var wanted = pictures.Select(p => p.Stored[density].Page).Distinct().ToList();
        return Task.Run(() => Parallel.ForEach(wanted, page => page.Read()));
    }

    /// <summary>Lets go of the pixels of pictures that are not seen for a while. They come back when they are drawn.</summary>
    public void Rest(params string[] groups)
    {
        foreach (string page in entries.Values.Where(e => groups.Contains(e.Group)).SelectMany(e => e.Cuts).Select(c => c.Page).Distinct())
            if (pages.TryGetValue(page, out var read)) read.Release();
    }

    Picture Make(PictureEntry entry) => new(entry.Name, entry.Width, entry.Height)
    {
        Anchor = entry.Anchor,
        Place = entry.Place,
        Stretch = entry.Stretch,
        Stored = [.. entry.Cuts.Select((cut, i) => new StoredPicture(Page(cut.Page), cut.Source, PictureTable.Densities[i]))],
    };

    PicturePage Page(string file)
    {
        if (pages.TryGetValue(file, out var page)) return page;
        string path = Path.Combine(run.Get<Assets>().Folder, file);
        return pages[file] = new(() => Decode(path));
    }

    /// <summary>All of it at once: the renderer would wait with the work until the page is drawn.</summary>
    static SKImage Decode(string path)
    {
        using var packed = SKImage.FromEncodedData(path) ?? throw new InvalidDataException($"{path} is no picture: delete the folder of the built content and build again.");
        return packed.ToRasterImage(ensurePixelData: true);
    }

    /// <summary>Moves one page that was read ahead to the graphics card: several in one frame would be felt.</summary>
    internal void MoveOneToCard(Func<SKImage, SKImage> upload)
    {
        foreach (var page in pages.Values)
            if (page.IsWaiting)
            {
                page.OnCard(upload);
                return;
            }
    }

    Picture Missing(string name)
    {
        run.Report(new KeyNotFoundException($"There is no picture '{name}': draw it as {name}.svg in content/pictures, or mend the name."), "pictures");
        return new(name, 128, 128) { Place = new(0, 0, 128, 128), Stored = [new(new(MakeGlaring), new(0, 0, 128, 128), 1)] };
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
