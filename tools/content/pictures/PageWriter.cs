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

    readonly record struct PlacedPicture(FinishedPicture Picture, bool HasTransparentRim, PagePacker.Spot Spot, SKSizeI Size);

    /// <param name="Key">A hash of everything that decides how the page looks.</param>
    /// <param name="IsPhoto">Whether the page contains nothing but one photo: see <see cref="PageWriter.IsPhoto"/>.</param>
    sealed record Page(string File, string Key, int DensityIndex, bool IsPhoto, PlacedPicture[] Pictures);

    readonly List<Page> pages = [];

    /// <summary>Arranges the pictures of a group on pages. Their <see cref="PictureEntry.StoredSizes"/> then say where they lie.</summary>
    public void AddGroup(string group, IReadOnlyList<(FinishedPicture Picture, PictureEntry Entry)> pictures)
    {
        for (int densityIndex = 0; densityIndex < PictureTable.Densities.Length; densityIndex++)
        {
            var sizes = pictures.Select(p => p.Picture.Rendered.DrawnSize(densityIndex)).ToList();
            var spots = PagePacker.Pack(sizes);
            foreach (var indexesOnPage in Enumerable.Range(0, pictures.Count).GroupBy(i => spots[i].Page))
            {
                var picturesOnPage = indexesOnPage.Select(i =>
                    new PlacedPicture(pictures[i].Picture, pictures[i].Entry.HasRim, spots[i], sizes[i]));
                var page = PlanPage(group, pageNumber: indexesOnPage.Key, densityIndex, [.. picturesOnPage]);
                pages.Add(page);
                foreach (int i in indexesOnPage)
                {
                    var source = SKRectI.Create(new(spots[i].X, spots[i].Y), sizes[i]);
                    pictures[i].Entry.StoredSizes[densityIndex] = new(page.File, source);
                }
            }
        }
    }

    /// <summary>Chooses the format and the name of a page's file.</summary>
    Page PlanPage(string group, int pageNumber, int densityIndex, PlacedPicture[] pictures)
    {
        float density = PictureTable.Densities[densityIndex];
        bool isPhoto = IsPhoto(pictures[0].Picture);  // a photo is always alone on its page
        string extension = ExtensionFor(isPhoto, density);
        // PNG files of a release are compressed more tightly, so they need keys of their own.
        string effort = context.IsRelease && extension == "png" ? " tight" : "";
        string key = FinishedPicture.HashOf(
            pictures.Select(p => $"{p.Picture.Key} {p.Spot} {p.HasTransparentRim} {densityIndex} {extension}{effort}"));

        // The file's name contains the key, so a changed page gets a new name. A game that is still running finds its old pages.
        string file = $"pictures/{group.Replace('/', '-')}-{pageNumber}-{density}x-{key[..12].ToLowerInvariant()}.{extension}";
        return new(file, key, densityIndex, isPhoto, pictures);
    }

    /// <summary>
    /// Large pictures without any transparent pixel, usually backgrounds, are stored like photos: the files have a third of the size and
    /// are read faster.
    /// </summary>
    static bool IsPhoto(FinishedPicture picture) => picture.IsLarge && picture.Rendered.IsOpaque;

    /// <summary>
    /// Chooses the file format. In a release, photos and the pages for large screens are WebP files, which are smaller but lose some
    /// detail. Other pages aren't, because thin coloured edges would become dull.
    /// </summary>
    string ExtensionFor(bool isPhoto, float density)
    {
        if (context.IsRelease && (isPhoto || density > 1)) return "webp";
        return isPhoto ? "jpg" : "png";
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

    /// <summary>
    /// Copies all pictures to their places on the page. The border around a picture repeats its outermost pixels, because the game mixes in
    /// some of the border when it smooths the picture.
    /// </summary>
    static byte[] Paint(Page page, out int width, out int height)
    {
        const int BytesPerPixel = 4;
        width = page.Pictures.Max(p => p.Spot.X + p.Size.Width) + PagePacker.Spacing;
        height = page.Pictures.Max(p => p.Spot.Y + p.Size.Height) + PagePacker.Spacing;
        byte[] pagePixels = new byte[width * height * BytesPerPixel];
        foreach (var placed in page.Pictures)
        {
            var spot = placed.Spot;
            var size = placed.Size;
            int border = BorderWidthOf(placed);
            byte[] pixels = placed.Picture.Rendered.ReadPixels(page.DensityIndex);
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

    /// <summary>How often the outermost pixels of a picture are repeated around it.</summary>
    static int BorderWidthOf(PlacedPicture placed)
    {
        if (placed.HasTransparentRim) return 0;  // the empty pixels around it make its edges look smooth
        // Between two pictures, an empty pixel must remain. A photo is alone on its page.
        return IsPhoto(placed.Picture) ? PagePacker.Spacing : 1;
    }

    /// <summary>Turns the pixels of a page into a file of the format that its name says.</summary>
    unsafe byte[] Encode(Page page, byte[] pixels, int width, int height)
    {
        var webpOptions = new SKWebpEncoderOptions(SKWebpEncoderCompression.Lossy, WebpQuality);
        var jpegOptions = new SKJpegEncoderOptions(JpegQuality, SKJpegEncoderDownsample.Downsample444, SKJpegEncoderAlphaOption.Ignore);
        int pngEffort = context.IsRelease ? ReleasePngEffort : QuickPngEffort;
        var pngOptions = new SKPngEncoderOptions(SKPngEncoderFilterFlags.Sub, pngEffort);

        var alpha = page.IsPhoto ? SKAlphaType.Opaque : SKAlphaType.Premul;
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
