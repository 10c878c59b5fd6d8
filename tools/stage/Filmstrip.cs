using System.Globalization;
using SkiaSharp;

namespace Wemble.Stage;

/// <summary>
/// A row of pictures of the same size, each with a caption above it. Long rows are broken into several lines. The strip disposes its
/// pictures.
/// </summary>
sealed class Filmstrip : IDisposable
{
    /// <summary>The width of the sheet, and the space between two pictures on it, in pixels.</summary>
    public const int PaperWidth = 1560, Gap = 2;

    const int CaptionHeight = 20;
    static readonly SKColor paper = new(0xFFF7EBD2), ink = new(0xFF5A2E3E);

    readonly List<(SKImage Picture, string Caption)> pictures = [];

    public void Add(SKImage picture, string caption) => pictures.Add((picture, caption));

    /// <param name="takenAt">The time at which the picture was taken, in seconds. It becomes the caption.</param>
    public void Add(SKImage picture, double takenAt) => Add(picture, takenAt.ToString("0.##", CultureInfo.InvariantCulture));

    /// <summary>Adds a copy of the picture that is scaled to this width.</summary>
    public void Add(SKImage picture, string caption, int width)
    {
        var info = new SKImageInfo(width, picture.Height * width / picture.Width);
        using var surface = SKSurface.Create(info);
        surface.Canvas.DrawImage(picture, info.Rect, new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
        Add(surface.Snapshot(), caption);
    }

    /// <summary>Saves several strips below each other in one PNG file. Disposes the strips.</summary>
    public static void Save(IReadOnlyList<Filmstrip> strips, string file)
    {
        var drawnStrips = strips.Select(strip => strip.Draw()).ToList();
        var size = new SKImageInfo(drawnStrips.Max(strip => strip.Width), drawnStrips.Sum(strip => strip.Height));
        using var surface = SKSurface.Create(size);
        surface.Canvas.Clear(paper);
        int y = 0;
        foreach (var drawnStrip in drawnStrips)
        {
            surface.Canvas.DrawImage(drawnStrip, 0, y, SKSamplingOptions.Default);
            y += drawnStrip.Height;
            drawnStrip.Dispose();
        }
        foreach (var strip in strips) strip.Dispose();
        using var picture = surface.Snapshot();
        OutFile.Save(file, picture);
        Console.WriteLine(file);
    }

    /// <summary>Draws the whole strip into one picture.</summary>
    SKImage Draw()
    {
        int cellWidth = pictures[0].Picture.Width + Gap;
        int cellHeight = CaptionHeight + pictures[0].Picture.Height + Gap;
        int columns = Math.Clamp(PaperWidth / cellWidth, 1, pictures.Count);
        int rows = (pictures.Count + columns - 1) / columns;
        using var surface = SKSurface.Create(new SKImageInfo(columns * cellWidth, rows * cellHeight));
        surface.Canvas.Clear(paper);
        for (int i = 0; i < pictures.Count; i++)
        {
            int x = i % columns * cellWidth;
            int y = i / columns * cellHeight;
            surface.Canvas.DrawImage(pictures[i].Picture, x, y + CaptionHeight, SKSamplingOptions.Default);
            Write(surface.Canvas, pictures[i].Caption, x + 3, y + 15);
        }
        return surface.Snapshot();
    }

    static void Write(SKCanvas canvas, string text, float x, float y)
    {
        using var font = new SKFont(SKTypeface.Default, 14);
        using var paint = new SKPaint { Color = ink, IsAntialias = true };
        canvas.DrawText(text, x, y, SKTextAlign.Left, font, paint);
    }

    public void Dispose()
    {
        foreach (var (picture, _) in pictures) picture.Dispose();
        pictures.Clear();
    }
}
