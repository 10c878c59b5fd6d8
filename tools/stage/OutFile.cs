using SkiaSharp;

namespace Wemble.Stage;

/// <summary>Saves the files that a command produces. Creates their folder if it doesn't exist.</summary>
static class OutFile
{
    public static void Save(string file, byte[] bytes)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(file))!);
        File.WriteAllBytes(file, bytes);
    }

    public static void Save(string file, SKImage picture)
    {
        using var png = picture.Encode(SKEncodedImageFormat.Png, 90);
        Save(file, png.ToArray());
    }
}
