using System.Globalization;
using System.Numerics;
using SkiaSharp;
using Wemble.Host;

namespace Wemble.Stage;

/// <summary>Filmstrips of a puppet: a row for each animation, a tenth of a second from picture to picture.</summary>
static class FilmCommand
{
    const int PaperWidth = 1560, HeadHeight = 20;
    static readonly SKColor ground = new(0xFF8FC7C4), paper = new(0xFFF7EBD2), ink = new(0xFF5A2E3E);

    public static int Run(Options options)
    {
        if (options.Words.FirstOrDefault() is not { } name) return Fail("Which puppet? stage film PUPPET [ANIMATION ...] --skin red --every .1 --scale 1 --seconds 2 --out FILE.png");
        using var run = options.NewRun();
        using var here = run.Enter();
        run.Logged += Console.Error.WriteLine;
        var puppet = new SceneObject(name, run.Root).Add(new Puppet(name));
        if (puppet.Animations.Count == 0) return Fail($"There is no puppet '{name}' that moves.");

        var strips = Asked(puppet, options).Select(animation => Strip(name, animation, options)).ToList();
        string file = options.Text("out", $"out/film-{name}.png");
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(file))!);
        File.WriteAllBytes(file, Below(strips));
        Console.WriteLine(file);
        return 0;
    }

    static IEnumerable<string> Asked(Puppet puppet, Options options) =>
        options.Words.Count > 1 ? options.Words.Skip(1) : puppet.Animations;

    static SKImage Strip(string name, string animation, Options options)
    {
        using var run = options.NewRun();
        using var here = run.Enter();
        var (puppet, size) = Stage(run, name, options);
        double every = options.Number("every", .1), length = options.Number("seconds", Math.Min(puppet.Length(animation), 4));
        int frames = (int)Math.Ceiling(length / every + .01) + 1, wide = (int)size.X + 2, high = (int)size.Y + HeadHeight + 2;
        int across = Math.Clamp(PaperWidth / wide, 1, frames), down = (frames + across - 1) / across;

        using var surface = SKSurface.Create(new SKImageInfo(across * wide, down * high));
        surface.Canvas.Clear(paper);
        puppet.Play(animation);
        run.Step(0);
        for (int i = 0; i < frames; i++)
        {
            int x = i % across * wide, y = i / across * high;
            using var picture = Picture(run, size);
            surface.Canvas.DrawImage(picture, x, y + HeadHeight, SKSamplingOptions.Default);
            Write(surface.Canvas, i == 0 ? animation : (i * every).ToString("0.##", CultureInfo.InvariantCulture), x + 3, y + 15);
            for (int step = 0; step < Math.Round(every * 60); step++) run.Step();
        }
        return surface.Snapshot();
    }

    static (Puppet, Vector2) Stage(Run run, string name, Options options)
    {
        float scale = (float)options.Number("scale", 1), air = (float)options.Number("air", .25);
        var puppet = new SceneObject(name, run.Root).Add(new Puppet(name) { Skin = options.Text("skin", "") });
        var drawn = puppet.Size * (1 + 2 * air);
        var size = new Vector2(MathF.Round(drawn.X * scale), MathF.Round(drawn.Y * scale));
        run.Get<Screen>().Resize(size);
        var camera = new SceneObject("camera", run.Root).Add<Camera>();
        camera.Size = drawn.Y / 128 / 2;
        var middle = (puppet.Size / 2 - puppet.Anchor) / 128;
        camera.Object.Position = new(middle.X, -middle.Y, -10);
        return (puppet, size);
    }

    static SKImage Picture(Run run, Vector2 size)
    {
        using var surface = SKSurface.Create(new SKImageInfo((int)size.X, (int)size.Y));
        surface.Canvas.Clear(ground);
        run.Get<Drawing>().Paint(surface.Canvas);
        return surface.Snapshot();
    }

    static void Write(SKCanvas canvas, string text, float x, float y)
    {
        using var font = new SKFont(SKTypeface.Default, 14);
        using var paint = new SKPaint { Color = ink, IsAntialias = true };
        canvas.DrawText(text, x, y, SKTextAlign.Left, font, paint);
    }

    static byte[] Below(List<SKImage> strips)
    {
        using var surface = SKSurface.Create(new SKImageInfo(strips.Max(s => s.Width), strips.Sum(s => s.Height)));
        surface.Canvas.Clear(paper);
        int y = 0;
        foreach (var strip in strips)
        {
            surface.Canvas.DrawImage(strip, 0, y, SKSamplingOptions.Default);
            y += strip.Height;
            strip.Dispose();
        }
        using var picture = surface.Snapshot();
        using var png = picture.Encode(SKEncodedImageFormat.Png, 90);
        return png.ToArray();
    }

    static int Fail(string why)
    {
        Console.Error.WriteLine(why);
        return 2;
    }
}
