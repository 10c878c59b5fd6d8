using System.Globalization;
using System.Numerics;

namespace Wemble.Desktop;

/// <summary>The options of the command line.</summary>
sealed record LaunchOptions
{
    public const string Help = """
        Wemble                     plays the game
          --data DIR               keeps the player's data there
          --server URL             joins that server instead of the game's own
          --days-built-in N        as if only so many days of the story had shipped: the others are downloads
          --lang fa|en             switches the language, as the settings do
          --size WxH               the size of the window; without it 1600x900, or as large as the screen allows
          --seed N                 the same chances each time
          --now 2027-03-20T09:00   sets the clock, which runs on from there
          --dev                    F12 opens the developers' panel
          --scene NAME             opens another scene first
          --build NAME             another build setting, such as BuildInfoGoogle
          --picture FILE.png       saves what the window shows, then quits
            --after SECONDS        that long after the scene has opened
        Wemble hostdl://LINK       hands a browser's link to the running game
        """;

    public string? DataFolder { get; private init; }
    public string? Server { get; private init; }
    public string? Language { get; private init; }
    public Vector2? Size { get; private init; }
    public int? BuiltInStoryDays { get; private init; }
    public int? Seed { get; private init; }
    public DateTimeOffset? Now { get; private init; }
    public bool IsForDevelopers { get; private init; }
    public string? Scene { get; private init; }
    public string? BuildSetting { get; private init; }
    public string? PictureFile { get; private init; }
    public double SecondsBeforePicture { get; private init; } = 1;

    /// <summary>The folder with the player's save. Null if the program only takes a picture.</summary>
    public string? PlayersFolder
    {
        get
        {
            if (PictureFile != null) return null;
            if (DataFolder != null) return DataFolder;
            // DoNotVerify: a new user of the machine may not have this folder yet. Without the option the result would be empty, and the
            // save would go to the folder from which the game was started.
            string appData = Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData,
                Environment.SpecialFolderOption.DoNotVerify);
            return Path.Combine(appData, "wemble");
        }
    }

    /// <summary>The options for the run after a restart. A clock that was set by an option goes on from there.</summary>
    public LaunchOptions ForNextRun(DateTimeOffset now) => this with { Scene = null, Now = Now == null ? null : now };

    /// <exception cref="FormatException">An option is wrong. The message says which.</exception>
    public static LaunchOptions Read(string[] args)
    {
        var options = new LaunchOptions { IsForDevelopers = args.Contains("--dev") };
        args = [.. args.Where(arg => arg != "--dev")];  // all others have a value
        for (int i = 0; i < args.Length; i += 2)
        {
            if (i + 1 >= args.Length) throw new FormatException($"'{args[i]}' needs a value.");
            string value = args[i + 1];
            options = args[i] switch
            {
                "--data" => options with { DataFolder = value },
                "--server" when Foundation.ServerAddresses.IsWebAddress(value) => options with { Server = value },
                "--days-built-in" when int.TryParse(value, out int days) && days >= 0 => options with { BuiltInStoryDays = days },
                "--lang" when value is "fa" or "en" => options with { Language = value },
                "--size" when SizeOf(value) is { } size => options with { Size = size },
                "--seed" when int.TryParse(value, NumberStyles.Integer, CultureInfo.InvariantCulture, out int seed) =>
                    options with { Seed = seed },
                "--now" when DateTimeOffset.TryParse(value, CultureInfo.InvariantCulture, out var now) => options with { Now = now },
                "--scene" => options with { Scene = value },
                "--build" => options with { BuildSetting = value },
                "--picture" => options with { PictureFile = value },
                "--after" when double.TryParse(value, NumberStyles.Float, CultureInfo.InvariantCulture, out double after) =>
                    options with { SecondsBeforePicture = after },
                _ => throw new FormatException($"'{args[i]} {value}' is not understood."),
            };
        }
        return options;
    }

    /// <param name="text">A size such as 1280x720.</param>
    static Vector2? SizeOf(string text)
    {
        if (text.Split('x') is not [var widthText, var heightText]) return null;
        if (!int.TryParse(widthText, out int width) || !int.TryParse(heightText, out int height)) return null;
        if (width <= 0 || height <= 0) return null;
        return new(width, height);
    }
}
