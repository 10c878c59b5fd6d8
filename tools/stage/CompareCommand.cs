using SkiaSharp;

namespace Wemble.Stage;

/// <summary>
/// <c>stage compare A.png B.png</c>: tells whether two pictures show the same. A few pixels may differ, because the edges of shapes are
/// drawn a little differently on a screen and in memory. Operating systems also draw letters differently: <c>--systems</c> allows for this.
/// </summary>
static class CompareCommand
{
    /// <summary>Pixels count as equal if their red, green and blue differ by no more than this, of 255.</summary>
    const int MaxEqualDifference = 4;

    /// <summary>The share of pixels that may differ, normally and with <c>--systems</c>.</summary>
    const double MaxDifferent = .001, MaxDifferentBetweenSystems = .02;

    public static int Run(Options options)
    {
        if (options.Words is not [var first, var second]) return Program.Fail("Which pictures? stage compare A.png B.png");
        using var a = SKBitmap.Decode(first);
        using var b = SKBitmap.Decode(second);
        if (a == null || b == null) return Program.Fail($"{(a == null ? first : second)} is no picture.");
        if (a.Width != b.Width || a.Height != b.Height)
            return Program.Fail($"{first} has {a.Width} x {a.Height} pixels, {second} {b.Width} x {b.Height}.");

        using var differencePicture = new SKBitmap(a.Width, a.Height);
        int differentPixels = 0;
        int largestDifference = 0;
        for (int y = 0; y < a.Height; y++)
        {
            for (int x = 0; x < a.Width; x++)
            {
                int colourDifference = DifferenceOf(a.GetPixel(x, y), b.GetPixel(x, y));
                largestDifference = Math.Max(largestDifference, colourDifference);
                if (colourDifference > MaxEqualDifference) differentPixels++;

                // The picture of the difference is black where both are equal, and the redder the more they differ.
                differencePicture.SetPixel(x, y, new((byte)Math.Min(255, colourDifference * 8), 0, 0));
            }
        }
        double share = differentPixels / (double)(a.Width * a.Height);
        Console.WriteLine(
            $"{share:0.000%} of the pixels differ by more than {MaxEqualDifference} of 255, the most by {largestDifference}.");
        string file = options.Text("out", "");
        if (file != "") OutFile.Save(file, SKImage.FromBitmap(differencePicture));

        // With --systems, the pictures come from two operating systems, which draw letters differently.
        double maxShare = options.Has("systems") ? MaxDifferentBetweenSystems : MaxDifferent;
        return share <= maxShare ? 0 : 1;
    }

    /// <summary>The largest difference of the two colours in red, green or blue.</summary>
    static int DifferenceOf(SKColor a, SKColor b) =>
        Math.Max(Math.Abs(a.Red - b.Red), Math.Max(Math.Abs(a.Green - b.Green), Math.Abs(a.Blue - b.Blue)));
}
