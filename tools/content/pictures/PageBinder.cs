using SkiaSharp;
using Wemble.Host;

namespace Wemble.ContentBuilder;

/// <summary>Brings the pictures of each group onto pages, in every stored size, and tells where each lies.</summary>
sealed class PageBinder(BuildContext context)
{
    const int PhotoQuality = 93, TightQuality = 90, QuickEffort = 4, TightEffort = 8;

    readonly record struct Member(DrawnPicture Picture, bool HasRim, PagePacker.Spot Spot, SKSizeI Size);
    sealed record Page(string File, string Key, int Density, Member[] Members);

    readonly List<Page> pages = [];

    /// <summary>Fills in the cuts of the entries.</summary>
    public void Bind(string group, IReadOnlyList<(DrawnPicture Picture, PictureEntry Entry)> pictures)
    {
        for (int density = 0; density < PictureTable.Densities.Length; density++)
        {
            var sizes = pictures.Select(p => p.Picture.Pixels.Size(density)).ToList();
            var spots = PagePacker.Pack(sizes);
            foreach (var together in Enumerable.Range(0, pictures.Count).GroupBy(i => spots[i].Page))
            {
                Member[] members = [.. together.Select(i => new Member(pictures[i].Picture, pictures[i].Entry.HasRim, spots[i], sizes[i]))];
                string ending = EndingOf(members[0].Picture, PictureTable.Densities[density]);
                string key = DrawnPicture.KeyOf(members.Select(m => $"{m.Picture.Key} {m.Spot} {m.HasRim} {density} {ending}{(context.PacksTight && ending == "png" ? " tight" : "")}"));
                // The name changes with the pixels: a game that still runs keeps finding the pages it knows.
                string file = $"pictures/{group.Replace('/', '-')}-{together.Key}-{PictureTable.Densities[density]}x-{key[..12].ToLowerInvariant()}.{ending}";
                pages.Add(new(file, key, density, members));
                foreach (int i in together) pictures[i].Entry.Cuts[density] = new(file, SKRectI.Create(new(spots[i].X, spots[i].Y), sizes[i]));
            }
        }
    }

    /// <summary>A background without a see-through pixel is kept like a photograph: a third of the size, and sooner read.</summary>
    static bool IsPhoto(DrawnPicture picture) => picture is { IsLarge: true, Pixels.IsOpaque: true };

    /// <summary>The smaller pages are never packed with loss: it dulls thin coloured rims.</summary>
    string EndingOf(DrawnPicture first, float density) =>
        context.PacksTight && (IsPhoto(first) || density > 1) ? "webp" : IsPhoto(first) ? "jpg" : "png";

    /// <summary>Writes all pages that were bound.</summary>
    public void Write()
    {
        var progress = new Progress("pages packed", pages.Count);
        BuildContext.ForEach(pages, page =>
        {
            context.WriteOnce(page.File, () => context.GetCached("pages", [page.Key], () =>
            {
                byte[] painted = Paint(page);
                BuildContext.CollectGarbage();
                return painted;
            }));
            progress.OneMore();
        });
    }

    unsafe byte[] Paint(Page page)
    {
        int width = page.Members.Max(m => m.Spot.X + m.Size.Width) + PagePacker.Air;
        int height = page.Members.Max(m => m.Spot.Y + m.Size.Height) + PagePacker.Air;
        byte[] all = new byte[width * height * 4];
        foreach (var (picture, hasRim, spot, size) in page.Members)
        {
            // Without a clear rim, the outermost pixels once more around the picture, so that no neighbour and no seam shines in.
            int edge = hasRim ? 0 : IsPhoto(picture) ? PagePacker.Air : 1;
            byte[] pixels = picture.Pixels.Unpack(page.Density);
            for (int y = -edge; y < size.Height + edge; y++)
            {
                var row = pixels.AsSpan(Math.Clamp(y, 0, size.Height - 1) * size.Width * 4, size.Width * 4);
                var to = all.AsSpan(((spot.Y + y) * width + spot.X - edge) * 4, (size.Width + edge * 2) * 4);
                row.CopyTo(to[(edge * 4)..]);
                for (int x = 0; x < edge; x++)
                {
                    row[..4].CopyTo(to[(x * 4)..]);
                    row[^4..].CopyTo(to[^((x + 1) * 4)..]);
                }
            }
        }
        var alpha = IsPhoto(page.Members[0].Picture) ? SKAlphaType.Opaque : SKAlphaType.Premul;
        fixed (byte* first = all)
        {
            using var pixmap = new SKPixmap(new SKImageInfo(width, height, SKColorType.Rgba8888, alpha), (nint)first);
            using var packed = Path.GetExtension(page.File) switch
            {
                ".webp" => pixmap.Encode(new SKWebpEncoderOptions(SKWebpEncoderCompression.Lossy, TightQuality)),
                ".jpg" => pixmap.Encode(new SKJpegEncoderOptions(PhotoQuality, SKJpegEncoderDownsample.Downsample444, SKJpegEncoderAlphaOption.Ignore)),
                _ => pixmap.Encode(new SKPngEncoderOptions(SKPngEncoderFilterFlags.Sub, context.PacksTight ? TightEffort : QuickEffort)),
            };
            return packed!.ToArray();
        }
    }
}
