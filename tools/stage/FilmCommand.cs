using System.Numerics;
using SkiaSharp;

namespace Wemble.Stage;

/// <summary>Filmstrips of a puppet: a row for each animation, a tenth of a second from picture to picture.</summary>
static class FilmCommand
{
    static readonly SKColor ground = new(0xFF2F6380);

    public static int Run(Options options)
    {
        if (options.Words.FirstOrDefault() is not { } name)
            return Program.Fail("Which puppet? stage film PUPPET [ANIMATION ...] --skin red --every .1 --scale 1 --seconds 2 --out FILE.png, or: stage film burst NAME ...");
        bool areBursts = name == "burst";
        var strips = areBursts ? options.Words.Skip(1).Select(burst => Strip(burst, "", options)).ToList()
            : Animations(name, options).Select(animation => Strip(name, animation, options)).ToList();
        if (strips.Count == 0) return Program.Fail($"There is no puppet '{name}' that moves.");
        Filmstrip.Save(strips, options.Text("out", $"out/film-{name}.png"));
        return 0;
    }

    static IReadOnlyList<string> Animations(string name, Options options)
    {
        if (options.Words.Count > 1) return options.Words[1..];
        using var run = options.NewRun();
        return new SceneObject(name, run.Root).Add(new Puppet(name)).Animations;
    }

    /// <param name="animation">Empty: the name is that of a burst.</param>
    static Filmstrip Strip(string name, string animation, Options options)
    {
        using var run = options.NewRun();
        using var here = run.Enter();
        run.Logged += Console.Error.WriteLine;
        var (size, length) = animation.Length > 0 ? SetPuppet(run, name, animation, options) : SetBurst(run, name, options);
        double every = options.Number("every", .1);
        length = options.Number("seconds", Math.Min(length, 4));
        int frames = (int)Math.Ceiling(length / every + .01) + 1;

        var strip = new Filmstrip();
        run.Step(0);
        for (int i = 0; i < frames; i++)
        {
            if (i == 0) strip.Add(Picture(run, size), animation.Length > 0 ? animation : name);
            else strip.Add(Picture(run, size), i * every);
            for (int step = 0; step < Math.Round(every * 60); step++) run.Step();
        }
        return strip;
    }

    static (Vector2 Size, double Length) SetPuppet(Run run, string name, string animation, Options options)
    {
        var puppet = new SceneObject(name, run.Root).Add(new Puppet(name) { Skin = options.Text("skin", "") });
        puppet.Play(animation);
        float air = 1 + 2 * (float)options.Number("air", .25);
        return (SetCamera(run, puppet.Size * air, (puppet.Size / 2 - puppet.Anchor) / 128, options), puppet.Length(animation));
    }

    static (Vector2 Size, double Length) SetBurst(Run run, string name, Options options)
    {
        var burst = run.Root.Throw(name);
        return (SetCamera(run, new Vector2(128 * (float)options.Number("cells", 3)), default, options), burst.Length);
    }

    static Vector2 SetCamera(Run run, Vector2 shown, Vector2 middle, Options options)
    {
        var size = shown * (float)options.Number("scale", 1);
        size = new(MathF.Round(size.X), MathF.Round(size.Y));
        run.Get<Screen>().Resize(size);
        var camera = new SceneObject("camera", run.Root).Add<Camera>();
        camera.Size = shown.Y / 128 / 2;
        camera.Object.Position = new(middle.X, -middle.Y, -10);
        return size;
    }

    static SKImage Picture(Run run, Vector2 size)
    {
        using var surface = SKSurface.Create(new SKImageInfo((int)size.X, (int)size.Y));
        surface.Canvas.Clear(ground);
        run.Get<Drawing>().Paint(surface.Canvas);
        return surface.Snapshot();
    }
}
