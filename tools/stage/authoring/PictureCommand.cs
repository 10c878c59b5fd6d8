namespace Wemble.Stage;

/// <summary>Saves one picture of the game's content as a PNG file, in its original size.</summary>
static class PictureCommand
{
    public static int Run(Options options)
    {
        using var run = options.NewRun();
        using var here = run.Enter();
        if (options.Words is not [var name]) return Program.Fail("Which picture? stage picture NAME --out FILE.png");
        if (!run.Get<Pictures>().Has(name)) return Program.Fail($"There is no picture '{name}'. 'stage contact-sheet' shows them all.");
        string file = options.Text("out", $"out/{name}.png");
        using var picture = run.Get<Pictures>().CopyPixels(name);
        OutFile.Save(file, picture);
        Console.WriteLine($"{file}: {picture.Width} x {picture.Height}");
        return 0;
    }
}
