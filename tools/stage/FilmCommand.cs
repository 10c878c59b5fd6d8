using System.Numerics;
using SkiaSharp;

namespace Wemble.Stage;

/// <summary>
/// <c>stage film PUPPET</c>: draws the animations of a puppet as strips of pictures, one strip for each animation, with a picture every
/// tenth of a second. <c>stage film burst NAME</c> does the same with particle effects.
/// </summary>
static class FilmCommand
{
    const float PixelsPerUnit = 128;
    const int FramesPerSecond = 60;
    static readonly SKColor background = new(0xFF2F6380);

    public static int Run(Options options)
    {
        if (options.Words.FirstOrDefault() is not { } name)
        {
            return Program.Fail("Which puppet? stage film PUPPET [ANIMATION ...] --skin red --every .1 --scale 1 --seconds 2 "
                + "--out FILE.png, or: stage film burst NAME ...");
        }
        bool areBursts = name == "burst";
        var strips = areBursts
            ? options.Words.Skip(1).Select(burst => MakeStrip(burst, animation: "", options)).ToList()
            : AnimationsOf(name, options).Select(animation => MakeStrip(name, animation, options)).ToList();
        if (strips.Count == 0) return Program.Fail($"There is no puppet '{name}' that moves.");
        Filmstrip.Save(strips, options.Text("out", $"out/film-{name}.png"));
        return 0;
    }

    /// <summary>The animations that the command line names, or all of the puppet.</summary>
    static IReadOnlyList<string> AnimationsOf(string name, Options options)
    {
        if (options.Words.Count > 1) return options.Words[1..];
        using var run = options.NewRun();
        return new SceneObject(name, run.Root).Add(new Puppet(name)).Animations;
    }

    /// <param name="name">The name of a puppet, or of a particle effect.</param>
    /// <param name="animation">Empty for a particle effect.</param>
    static Filmstrip MakeStrip(string name, string animation, Options options)
    {
        using var run = options.NewRun();
        using var here = run.Enter();
        run.Logged += Console.Error.WriteLine;
        bool isPuppet = animation.Length > 0;
        var (size, seconds) = isPuppet ? StartPuppet(run, name, animation, options) : StartBurst(run, name, options);
        double interval = options.Number("every", .1);
        seconds = options.Number("seconds", Math.Min(seconds, 4));  // without --seconds, long animations are cut off after 4 seconds

        double framesPerPicture = Math.Round(interval * FramesPerSecond);
        int lastPicture = FirstPictureAfter(seconds, interval);  // one picture after the end shows how the animation stops

        var strip = new Filmstrip();
        string title = isPuppet ? animation : name;
        run.Step(0);  // a frame in which no time passes, so that the first picture shows the start
        for (int i = 0; i <= lastPicture; i++)
        {
            var picture = TakePicture(run, size);
            if (i == 0) strip.Add(picture, caption: title);
            else strip.Add(picture, takenAt: i * interval);
            for (int frame = 0; frame < framesPerPicture; frame++) run.Step();
        }
        return strip;
    }

    /// <returns>The number of the first picture that is taken after this time. Picture 0 is taken at the start.</returns>
    static int FirstPictureAfter(double seconds, double interval)
    {
        const double Margin = .01;  // if a picture is taken exactly at this time, the next one is the first after it
        return (int)Math.Ceiling(seconds / interval + Margin);
    }

    /// <returns>The size of the pictures, and how long the animation takes.</returns>
    static (Vector2 Size, double Seconds) StartPuppet(Run run, string name, string animation, Options options)
    {
        var puppet = new SceneObject(name, run.Root).Add(new Puppet(name) { Skin = options.Text("skin", "") });
        puppet.Play(animation);

        // --air: how much room there is on each side, as a share of the puppet's size.
        float sizeWithAir = 1 + 2 * (float)options.Number("air", .25);

        // The anchor is at the scene's origin. In the puppet's picture y points down, in the scene up.
        var fromAnchorToMiddle = (puppet.Size / 2 - puppet.Anchor) / PixelsPerUnit;
        var middle = new Vector2(fromAnchorToMiddle.X, -fromAnchorToMiddle.Y);
        var size = SetCamera(run, puppet.Size * sizeWithAir, middle, options);
        return (size, puppet.Length(animation));
    }

    /// <returns>The size of the pictures, and how long the effect takes.</returns>
    static (Vector2 Size, double Seconds) StartBurst(Run run, string name, Options options)
    {
        var burst = run.Root.StartBurst(name);

        // --cells: how many cells of a board the picture is wide and high.
        var shownSize = new Vector2(PixelsPerUnit * (float)options.Number("cells", 3));
        return (SetCamera(run, shownSize, middle: Vector2.Zero, options), burst.Length);
    }

    /// <param name="shownSize">The size of the part that the camera shows, in pixels before <c>--scale</c>.</param>
    /// <param name="middle">The point of the scene that is in the middle of the picture.</param>
    /// <returns>The size of the pictures.</returns>
    static Vector2 SetCamera(Run run, Vector2 shownSize, Vector2 middle, Options options)
    {
        var size = shownSize * (float)options.Number("scale", 1);
        size = new(MathF.Round(size.X), MathF.Round(size.Y));
        run.Get<Screen>().Resize(size);
        var camera = new SceneObject("camera", run.Root).Add<Camera>();
        camera.Size = shownSize.Y / PixelsPerUnit / 2;  // half the height of the view
        camera.Object.Position = new(middle, -10);
        return size;
    }

    static SKImage TakePicture(Run run, Vector2 size)
    {
        using var surface = SKSurface.Create(new SKImageInfo((int)size.X, (int)size.Y));
        surface.Canvas.Clear(background);
        run.Get<Drawing>().Paint(surface.Canvas);
        return surface.Snapshot();
    }
}
