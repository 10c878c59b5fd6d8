using System.Globalization;
using SkiaSharp;

namespace Wemble.Stage;

/// <summary>The first boards of many levels on one picture, to judge them side by side.</summary>
static class LevelSheet
{
    const int Columns = 5, Width = 640, Height = 360;

    public static void Save(string file, IReadOnlyList<int> levels, Options options)
    {
        using var surface = SKSurface.Create(new SKImageInfo(Columns * Width, (levels.Count + Columns - 1) / Columns * Height))!;
        for (int i = 0; i < levels.Count; i++)
        {
            using var game = new LevelGame(levels[i].ToString(CultureInfo.InvariantCulture), options.Int("seed", 1), draws: true, hasLesson: options.Has("lesson"));
            options.SetLanguage(game.Run);
            game.Open();
            game.Run.Play(seconds: 1);
            using var picture = SKImage.FromEncodedData(game.Run.TakePicture());
            var place = SKRect.Create(i % Columns * Width, i / Columns * Height, Width, Height);
            surface.Canvas.DrawImage(picture, place, new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
        }
        using var sheet = surface.Snapshot();
        OutFile.Save(file, sheet);
    }
}
