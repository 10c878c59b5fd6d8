using SkiaSharp;

namespace Wemble.Stage;

/// <summary>
/// Tells whether two pictures show the same: edges may differ a little between surfaces, areas may not. Between systems, which draw the
/// edges of letters, <c>--systems</c> lets more of them differ.
/// </summary>
static class CompareCommand
{
    const int SameStep = 4;
    const double MostOther = .001, MostOfLetters = .02;

    public static int Run(Options options)
    {
        if (options.Words is not [var first, var second]) return Program.Fail("Which pictures? stage compare A.png B.png");
        using var a = SKBitmap.Decode(first);
        using var b = SKBitmap.Decode(second);
        if (a == null || b == null) return Program.Fail($"{(a == null ? first : second)} is no picture.");
        if (a.Width != b.Width || a.Height != b.Height) return Program.Fail($"{first} has {a.Width} x {a.Height} pixels, {second} {b.Width} x {b.Height}.");

        using var difference = new SKBitmap(a.Width, a.Height);
        int other = 0, most = 0;
        for (int y = 0; y < a.Height; y++)
            for (int x = 0; x < a.Width; x++)
            {
                int step = Step(a.GetPixel(x, y), b.GetPixel(x, y));
                most = Math.Max(most, step);
                if (step > SameStep) other++;
                difference.SetPixel(x, y, new((byte)Math.Min(255, step * 8), 0, 0));
            }
        double share = other / (double)(a.Width * a.Height);
        Console.WriteLine($"{share:0.000%} of the pixels differ by more than {SameStep} of 255, the most by {most}.");
        if (options.Text("out", "") is { Length: > 0 } file) OutFile.Save(file, SKImage.FromBitmap(difference));
        return share <= (options.Has("systems") ? MostOfLetters : MostOther) ? 0 : 1;
    }

    static int Step(SKColor a, SKColor b) =>
        Math.Max(Math.Abs(a.Red - b.Red), Math.Max(Math.Abs(a.Green - b.Green), Math.Abs(a.Blue - b.Blue)));
}
