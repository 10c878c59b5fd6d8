using SkiaSharp;
using Wemble.Host;

namespace Wemble.ContentBuilder;

/// <summary>
/// Puts the pictures of each group together on pages, which are large image files, and notes in each picture's entry where it lies. There
/// are separate pages for each size in which pictures are stored: see <see cref="PictureTable.Densities"/>.
/// </summary>
sealed class PageWriter(BuildContext context)
{
    const int JpegQuality = 93, WebpQuality = 90;

    /// <summary>How hard the PNG encoder tries to make small files. High values take much longer.</summary>
    const int QuickPngEffort = 4, ReleasePngEffort = 8;

    readonly record struct PlacedPicture(DrawnPicture Picture, bool HasTransparentRim, PagePacker.Spot Spot, SKSizeI Size);

    /// <param name="Key">A hash of everything that decides how the page looks.</param>
    /// <param name="Density">An index into <see cref="PictureTable.Densities"/>.</param>
    sealed record Page(string File, string Key, int Density, PlacedPicture[] Pictures);

    readonly List<Page> pages = [];

    /// <summary>Arranges the pictures of a group on pages. Their <see cref="PictureEntry.StoredSizes"/> then say where they lie.</summary>
    public void AddGroup(string group, IReadOnlyList<(DrawnPicture Drawn, PictureEntry Entry)> pictures)
    {
        for (int density = 0; density < PictureTable.Densities.Length; density++)
        {
            var sizes = pictures.Select(picture => picture.Drawn.Pixels.Size(density)).ToList();
            var spots = PagePacker.Pack(sizes);
            foreach (var indexesOnPage in Enumerable.Range(0, pictures.Count).GroupBy(i => spots[i].Page))
            {
                var picturesOnPage = indexesOnPage.Select(i =>
                    new PlacedPicture(pictures[i].Drawn, pictures[i].Entry.HasRim, spots[i], sizes[i]));
                var page = PlanPage(group, pageNumber: indexesOnPage.Key, density, [.. picturesOnPage]);
                pages.Add(page);
                foreach (int i in indexesOnPage)
                {
                    var source = SKRectI.Create(new(spots[i].X, spots[i].Y), sizes[i]);
                    pictures[i].Entry.StoredSizes[density] = new(page.File, source);
                }
            }
        }
    }

    /// <summary>Chooses the format and the name of a page's file.</summary>
    Page PlanPage(string group, int pageNumber, int density, PlacedPicture[] pictures)
    {
        float scale = PictureTable.Densities[density];
        // Photos often get another format. A photo is always alone on its page, so the first picture decides for the whole page.
        string extension = ExtensionFor(pictures[0].Picture, scale);
        // PNG files of a release are compressed more tightly, so they need keys of their own.
        string effort = context.IsRelease && extension == "png" ? " tight" : "";
        string key = DrawnPicture.KeyOf(
            pictures.Select(p => $"{p.Picture.Key} {p.Spot} {p.HasTransparentRim} {density} {extension}{effort}"));

        // The file's name contains the key, so a changed page gets a new name. A game that is still running finds its old pages.
        string file = $"pictures/{group.Replace('/', '-')}-{pageNumber}-{scale}x-{key[..12].ToLowerInvariant()}.{extension}";
        return new(file, key, density, pictures);
    }

    /// <summary>
    /// Large pictures without any transparent pixel, usually backgrounds, are stored like photographs: the files have a third of the size
    /// and are read faster.
    /// </summary>
    static bool IsPhoto(DrawnPicture picture) => picture.IsLarge && picture.Pixels.IsOpaque;

    /// <summary>
    /// Chooses the file format. In a release, photos and the pages for large screens are WebP files, which are smaller but lose some
    /// detail. Other pages aren't, because thin coloured edges would become dull.
    /// </summary>
    /// <param name="first">The first picture of the page. A photo is always alone on its page.</param>
    string ExtensionFor(DrawnPicture first, float scale)
    {
        if (context.IsRelease && (IsPhoto(first) || scale > 1)) return "webp";
        return IsPhoto(first) ? "jpg" : "png";
    }

    /// <summary>Writes all pages.</summary>
    public void Write()
    {
        var progress = new Progress("pages packed", pages.Count);
        BuildContext.ForEach(pages, page =>
        {
            context.WriteOnce(page.File, () => context.GetCached("pages", [page.Key], () => PaintAndEncode(page)));
            progress.CountOne();
        });
    }

    byte[] PaintAndEncode(Page page)
    {
        byte[] pixels = Paint(page, out int width, out int height);
        byte[] encoded = Encode(page, pixels, width, height);
        BuildContext.CollectGarbage();  // a page leaves about 100 MB behind
        return encoded;
    }

    /// <summary>Copies the pixels of all pictures to their places on the page.</summary>
    static byte[] Paint(Page page, out int width, out int height)
    {
        const int BytesPerPixel = 4;
        width = page.Pictures.Max(p => p.Spot.X + p.Size.Width) + PagePacker.Spacing;
        height = page.Pictures.Max(p => p.Spot.Y + p.Size.Height) + PagePacker.Spacing;
        byte[] pagePixels = new byte[width * height * BytesPerPixel];
        foreach (var (picture, hasTransparentRim, spot, size) in page.Pictures)
        {
            int border = BorderWidthOf(picture, hasTransparentRim);
            byte[] pixels = picture.Pixels.Unpack(page.Density);
            for (int y = -border; y < size.Height + border; y++)
            {
                int sourceY = Math.Clamp(y, 0, size.Height - 1);  // the border repeats the first and the last row
                var source = pixels.AsSpan(sourceY * size.Width * BytesPerPixel, size.Width * BytesPerPixel);
                int targetStart = (spot.Y + y) * width + spot.X - border;
                int targetWidth = border + size.Width + border;
                var target = pagePixels.AsSpan(targetStart * BytesPerPixel, targetWidth * BytesPerPixel);
                source.CopyTo(target[(border * BytesPerPixel)..]);
                // Fill the border: repeat the first pixel of the row on its left, and the last one on its right.
                var firstPixel = source[..BytesPerPixel];
                var lastPixel = source[^BytesPerPixel..];
                for (int x = 0; x < border; x++)
                {
                    firstPixel.CopyTo(target[(x * BytesPerPixel)..]);
                    lastPixel.CopyTo(target[((border + size.Width + x) * BytesPerPixel)..]);
                }
            }
        }
        return pagePixels;
    }

    /// <summary>
    /// How often the outermost pixels of a picture are repeated around it. The game smooths pictures. Without this, it would mix in the
    /// empty pixels beside them.
    /// </summary>
    static int BorderWidthOf(DrawnPicture picture, bool hasTransparentRim)
    {
        if (hasTransparentRim) return 0;  // the empty pixels around it make its edges look smooth
        // Between two pictures, an empty pixel must remain. A photo is alone on its page.
        return IsPhoto(picture) ? PagePacker.Spacing : 1;
    }

    /// <summary>Turns the pixels of a page into a file of the format that its name says.</summary>
    unsafe byte[] Encode(Page page, byte[] pixels, int width, int height)
    {
        var webpOptions = new SKWebpEncoderOptions(SKWebpEncoderCompression.Lossy, WebpQuality);
        var jpegOptions = new SKJpegEncoderOptions(JpegQuality, SKJpegEncoderDownsample.Downsample444, SKJpegEncoderAlphaOption.Ignore);
        int pngEffort = context.IsRelease ? ReleasePngEffort : QuickPngEffort;
        var pngOptions = new SKPngEncoderOptions(SKPngEncoderFilterFlags.Sub, pngEffort);

        bool isPhoto = IsPhoto(page.Pictures[0].Picture);  // a photo is alone on its page
        var alpha = isPhoto ? SKAlphaType.Opaque : SKAlphaType.Premul;
        fixed (byte* firstPixel = pixels)
        {
            using var pixmap = new SKPixmap(new SKImageInfo(width, height, SKColorType.Rgba8888, alpha), (nint)firstPixel);
            using var encoded = Path.GetExtension(page.File) switch
            {
                ".webp" => pixmap.Encode(webpOptions),
                ".jpg" => pixmap.Encode(jpegOptions),
                _ => pixmap.Encode(pngOptions),
            };
            return encoded!.ToArray();
        }
    }
}
