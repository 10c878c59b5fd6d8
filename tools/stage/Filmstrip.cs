using System.Globalization;
using SkiaSharp;

namespace Wemble.Stage;

/// <summary>Pictures of one size in their order, each with a word above it.</summary>
sealed class Filmstrip : IDisposable
{
    public const int PaperWidth = 1560;
    const int HeadHeight = 20;
    static readonly SKColor paper = new(0xFFF7EBD2), ink = new(0xFF5A2E3E);

    readonly List<(SKImage Picture, string Word)> pictures = [];

    public void Add(SKImage picture, string word) => pictures.Add((picture, word));
    public void Add(SKImage picture, double seconds) => Add(picture, seconds.ToString("0.##", CultureInfo.InvariantCulture));

    /// <summary>Made so wide.</summary>
    public void Add(SKImage picture, string word, int width)
    {
        var info = new SKImageInfo(width, picture.Height * width / picture.Width);
        using var surface = SKSurface.Create(info);
        surface.Canvas.DrawImage(picture, info.Rect, new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
        Add(surface.Snapshot(), word);
    }

    SKImage Join()
    {
        int wide = pictures[0].Picture.Width + 2, high = pictures[0].Picture.Height + HeadHeight + 2;
        int across = Math.Clamp(PaperWidth / wide, 1, pictures.Count), down = (pictures.Count + across - 1) / across;
        using var surface = SKSurface.Create(new SKImageInfo(across * wide, down * high));
        surface.Canvas.Clear(paper);
        for (int i = 0; i < pictures.Count; i++)
        {
            int x = i % across * wide, y = i / across * high;
            surface.Canvas.DrawImage(pictures[i].Picture, x, y + HeadHeight, SKSamplingOptions.Default);
            Write(surface.Canvas, pictures[i].Word, x + 3, y + 15);
        }
        return surface.Snapshot();
    }

    static void Write(SKCanvas canvas, string text, float x, float y)
    {
        using var font = new SKFont(SKTypeface.Default, 14);
        using var paint = new SKPaint { Color = ink, IsAntialias = true };
        canvas.DrawText(text, x, y, SKTextAlign.Left, font, paint);
    }

    /// <summary>All strips below each other, as PNG. They are used up.</summary>
    public static void Save(IReadOnlyList<Filmstrip> strips, string file)
    {
        var joined = strips.Select(strip => strip.Join()).ToList();
        using var surface = SKSurface.Create(new SKImageInfo(joined.Max(s => s.Width), joined.Sum(s => s.Height)));
        surface.Canvas.Clear(paper);
        int y = 0;
        foreach (var strip in joined)
        {
            surface.Canvas.DrawImage(strip, 0, y, SKSamplingOptions.Default);
            y += strip.Height;
            strip.Dispose();
        }
        foreach (var strip in strips) strip.Dispose();
        using var picture = surface.Snapshot();
        OutFile.Save(file, picture);
        Console.WriteLine(file);
    }

    public void Dispose()
    {
        foreach (var (picture, _) in pictures) picture.Dispose();
        pictures.Clear();
    }
}
