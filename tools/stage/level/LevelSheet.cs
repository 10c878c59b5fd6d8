using System.Globalization;
using SkiaSharp;

namespace Wemble.Stage;

/// <summary>Draws the first boards of many levels into one picture, so that one can compare them.</summary>
static class LevelSheet
{
    const int Columns = 5, BoardWidth = 640, BoardHeight = 360;

    public static void Save(string file, IReadOnlyList<int> levels, Options options)
    {
        int rows = (levels.Count + Columns - 1) / Columns;
        using var surface = SKSurface.Create(new SKImageInfo(Columns * BoardWidth, rows * BoardHeight))!;
        for (int i = 0; i < levels.Count; i++)
        {
            string level = levels[i].ToString(CultureInfo.InvariantCulture);
            using var game = new LevelGame(level, options.Int("seed", 1), draws: true, hasLesson: options.Has("lesson"));
            options.SetLanguage(game.Run);
            game.Open();
            game.Run.Play(seconds: 1);  // with --lesson, the lesson appears
            using var picture = SKImage.FromEncodedData(game.Run.TakePicture());
            var place = SKRect.Create(i % Columns * BoardWidth, i / Columns * BoardHeight, BoardWidth, BoardHeight);
            surface.Canvas.DrawImage(picture, place, new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
        }
        using var sheet = surface.Snapshot();
        OutFile.Save(file, sheet);
    }
}
