using System.Collections.Concurrent;
using System.Security.Cryptography;
using System.Text;
using SkiaSharp;
using Wemble.Host;

namespace Wemble.ContentBuilder;

/// <summary>Renders every drawing and packs them, by group, into pages. It comes after the steps that want parts drawn.</summary>
sealed class PictureStep : IBuildStep
{
    /// <summary>Larger pictures, such as backgrounds, get a page of their own: a screen loads its one, not all.</summary>
    const int OwnPageSide = 900;

    readonly record struct Rendered(PictureJob Job, RenderedPicture Picture, string Key);

    public void Build(Workshop shop)
    {
        var jobs = shop.Shared<PictureJobs>();
        foreach (string file in shop.Files("pictures", "*.svg"))
            jobs.Add(new(Path.GetFileNameWithoutExtension(file), Path.GetDirectoryName(Path.GetRelativePath("pictures", file))!.Replace('\\', '/'), shop.Read(file), file));
        RefuseDuplicates(jobs, shop);

        var stretches = StretchList.Read(shop, [.. jobs.Select(j => j.Name)]);
        var drawings = new Drawings(shop, new NodePackages(shop));
        var rendered = new ConcurrentBag<Rendered>();
        Parallel.ForEach(jobs, job =>
        {
            if (Render(job, drawings, shop) is { } done) rendered.Add(done);
        });
        if (shop.Mistakes.Count > 0) return;

        var entries = rendered.OrderBy(r => r.Job.Name, StringComparer.Ordinal).GroupBy(PageGroup).AsParallel().SelectMany(group => Pack(group.Key, [.. group], stretches, shop));
        shop.Write(PictureTable.File, PictureTable.Write([.. entries.OrderBy(e => e.Name, StringComparer.Ordinal)]));
    }

    static void RefuseDuplicates(PictureJobs jobs, Workshop shop)
    {
        foreach (var same in jobs.GroupBy(j => j.Name).Where(g => g.Count() > 1))
            shop.Mistake(same.Last().File, 1, $"a second picture is called '{same.Key}', beside {same.First().File}: rename one, the game asks for pictures by their plain names");
    }

    static Rendered? Render(PictureJob job, Drawings drawings, Workshop shop)
    {
        if (drawings.MadeOf(job) is not { } madeOf) return null;
        string key = KeyOf([Renderer.Version, .. madeOf]);
        byte[]? bytes = shop.KeptOrNull("pictures", [key], () =>
        {
            if (drawings.Assemble(job) is not { } drawing) return null;
            if (Renderer.Render(drawing) is { } picture) return picture.ToBytes();
            shop.Mistake(job.File, 1, $"nothing of '{job.Name}' is to be seen: draw something or delete it");
            return null;
        });
        return bytes == null ? null : new(job, RenderedPicture.FromBytes(bytes), key);
    }

    static string KeyOf(IEnumerable<string> parts) => Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(string.Join('\0', parts))));

    static string PageGroup(Rendered r) =>
        Math.Max(r.Picture.Place.Width, r.Picture.Place.Height) > OwnPageSide ? r.Job.Name : r.Job.Group;

    static List<PictureEntry> Pack(string group, List<Rendered> pictures, Dictionary<string, PictureStretch> stretches, Workshop shop)
    {
        var cuts = pictures.Select(_ => new PictureCut[PictureTable.Densities.Length]).ToList();
        for (int density = 0; density < PictureTable.Densities.Length; density++)
        {
            int d = density;
            var sizes = pictures.Select(p => p.Picture.Size(d)).ToList();
            var spots = PagePacker.Pack(sizes);
            foreach (var page in Enumerable.Range(0, pictures.Count).GroupBy(i => spots[i].Page))
            {
                string key = KeyOf(page.Select(i => $"{pictures[i].Key} {spots[i]} {d}"));
                // The name changes with the pixels: a game that still runs keeps finding the pages it knows.
                string file = $"pictures/{group.Replace('/', '-')}-{page.Key}-{PictureTable.Densities[d]}x-{key[..12].ToLowerInvariant()}.png";
                shop.WriteOnce(file, () => shop.Kept("pages", [key], () => Paint(page, pictures, spots, d)));
                foreach (int i in page) cuts[i][d] = new(file, SKRectI.Create(spots[i].X, spots[i].Y, sizes[i].Width, sizes[i].Height));
            }
        }
        return [.. pictures.Select((p, i) => new PictureEntry(
            p.Job.Name, p.Job.Group, p.Picture.Width, p.Picture.Height, p.Picture.Anchor, p.Picture.Place, stretches.GetValueOrDefault(p.Job.Name), cuts[i]))];
    }

    static byte[] Paint(IEnumerable<int> members, List<Rendered> pictures, PagePacker.Spot[] spots, int density)
    {
        var places = members.Select(i => (Pixels: pictures[i].Picture.Pixels(density), Spot: spots[i], Size: pictures[i].Picture.Size(density))).ToList();
        int width = places.Max(p => p.Spot.X + p.Size.Width) + PagePacker.Air, height = places.Max(p => p.Spot.Y + p.Size.Height) + PagePacker.Air;
        byte[] page = new byte[width * height * 4];
        foreach (var (pixels, spot, size) in places)
        {
            for (int y = -1; y <= size.Height; y++)
            {
                var row = pixels.AsSpan(Math.Clamp(y, 0, size.Height - 1) * size.Width * 4, size.Width * 4);
                var to = page.AsSpan(((spot.Y + y) * width + spot.X - 1) * 4, (size.Width + 2) * 4);
                row[..4].CopyTo(to);
                row.CopyTo(to[4..]);
                row[^4..].CopyTo(to[^4..]);
            }
        }
        using var image = SKImage.FromPixelCopy(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul), page);
        using var pixmap = image.PeekPixels();
        using var png = pixmap.Encode(new SKPngEncoderOptions(SKPngEncoderFilterFlags.Sub, 4));
        return png!.ToArray();
    }
}
