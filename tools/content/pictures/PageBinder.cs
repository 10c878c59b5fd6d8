using SkiaSharp;
using Wemble.Host;

namespace Wemble.ContentBuilder;

/// <summary>Brings the pictures of one group onto pages, in every stored size, and tells where each lies.</summary>
sealed class PageBinder(Workshop shop)
{
    const int PhotoQuality = 93;

    public List<PictureCut[]> Bind(string group, IReadOnlyList<DrawnPicture> pictures)
    {
        var cuts = pictures.Select(_ => new PictureCut[PictureTable.Densities.Length]).ToList();
        for (int density = 0; density < PictureTable.Densities.Length; density++)
        {
            int d = density;
            var sizes = pictures.Select(p => p.Pixels.Size(d)).ToList();
            var spots = PagePacker.Pack(sizes);
            foreach (var members in Enumerable.Range(0, pictures.Count).GroupBy(i => spots[i].Page))
            {
                // A background without a see-through pixel is kept like a photograph: a third of the size, and sooner read.
                bool isPhoto = pictures[members.First()] is { IsLarge: true, Pixels.IsOpaque: true };
                string key = DrawnPicture.KeyOf(members.Select(i => $"{pictures[i].Key} {spots[i]} {d} {isPhoto}"));
                // The name changes with the pixels: a game that still runs keeps finding the pages it knows.
                string file = $"pictures/{group.Replace('/', '-')}-{members.Key}-{PictureTable.Densities[d]}x-{key[..12].ToLowerInvariant()}.{(isPhoto ? "jpg" : "png")}";
                shop.WriteOnce(file, () => shop.Kept("pages", [key], () => Paint([.. members.Select(i => (pictures[i].Pixels.Unpack(d), spots[i], sizes[i]))], isPhoto)));
                foreach (int i in members) cuts[i][d] = new(file, SKRectI.Create(spots[i].X, spots[i].Y, sizes[i].Width, sizes[i].Height));
            }
        }
        return cuts;
    }

    static byte[] Paint(IReadOnlyList<(byte[] Pixels, PagePacker.Spot Spot, SKSizeI Size)> pictures, bool isPhoto)
    {
        int width = pictures.Max(p => p.Spot.X + p.Size.Width) + PagePacker.Air, height = pictures.Max(p => p.Spot.Y + p.Size.Height) + PagePacker.Air;
        byte[] page = new byte[width * height * 4];
        foreach (var (pixels, spot, size) in pictures)
        {
            // The outermost pixels once more around the picture, so that no neighbour and no seam shines in.
            int edge = isPhoto ? PagePacker.Air : 1;
            for (int y = -edge; y < size.Height + edge; y++)
            {
                var row = pixels.AsSpan(Math.Clamp(y, 0, size.Height - 1) * size.Width * 4, size.Width * 4);
                var to = page.AsSpan(((spot.Y + y) * width + spot.X - edge) * 4, (size.Width + edge * 2) * 4);
                row.CopyTo(to[(edge * 4)..]);
                for (int x = 0; x < edge; x++)
                {
                    row[..4].CopyTo(to[(x * 4)..]);
                    row[^4..].CopyTo(to[^((x + 1) * 4)..]);
                }
            }
        }
        using var image = SKImage.FromPixelCopy(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul), page);
        using var pixmap = image.PeekPixels();
        using var packed = isPhoto
            ? pixmap.Encode(new SKJpegEncoderOptions(PhotoQuality, SKJpegEncoderDownsample.Downsample444, SKJpegEncoderAlphaOption.Ignore))
            : pixmap.Encode(new SKPngEncoderOptions(SKPngEncoderFilterFlags.Sub, 4));
        return packed!.ToArray();
    }
}
