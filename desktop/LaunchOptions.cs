using System.Globalization;
using System.Numerics;

namespace Wemble.Desktop;

/// <summary>What stands on the command line.</summary>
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

    public string? Data { get; private init; }
    public string? Server { get; private init; }
    public string? Language { get; private init; }
    public Vector2? Size { get; private init; }
    public int? DaysBuiltIn { get; private init; }
    public int? Seed { get; private init; }
    public DateTimeOffset? Now { get; private init; }
    public bool IsForDevelopers { get; private init; }
    public string? Scene { get; private init; }
    public string? Build { get; private init; }
    public string? Picture { get; private init; }
    public double After { get; private init; } = 1;

    /// <summary>Where this player's garden lies. Null: only a picture is taken.</summary>
    public string? PlayersFolder => Picture != null ? null : Data ?? Path.Combine(
        // Not asked whether it is there: on a new account it isn't, and an empty answer would mean the folder that the game was started from.
        Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify), "wemble");

    /// <summary>For the run that follows a sign-in or sign-out: a clock that was set runs on.</summary>
    public LaunchOptions GoingOnAt(DateTimeOffset moment) => this with { Scene = null, Now = Now == null ? null : moment };

    /// <exception cref="FormatException">Says which word is wrong.</exception>
    public static LaunchOptions Read(string[] words)
    {
        var read = new LaunchOptions { IsForDevelopers = words.Contains("--dev") };
        words = [.. words.Where(word => word != "--dev")];
        for (int i = 0; i < words.Length; i += 2)
        {
            if (i + 1 >= words.Length) throw new FormatException($"'{words[i]}' needs a value.");
            string value = words[i + 1];
            read = words[i] switch
            {
                "--data" => read with { Data = value },
                "--server" when Foundation.ServerAddresses.IsWebAddress(value) => read with { Server = value },
                "--days-built-in" when int.TryParse(value, out int days) && days >= 0 => read with { DaysBuiltIn = days },
                "--lang" when value is "fa" or "en" => read with { Language = value },
                "--size" when SizeOf(value) is { } size => read with { Size = size },
                "--seed" when int.TryParse(value, NumberStyles.Integer, CultureInfo.InvariantCulture, out int seed) => read with { Seed = seed },
                "--now" when DateTimeOffset.TryParse(value, CultureInfo.InvariantCulture, out var now) => read with { Now = now },
                "--scene" => read with { Scene = value },
                "--build" => read with { Build = value },
                "--picture" => read with { Picture = value },
                "--after" when double.TryParse(value, NumberStyles.Float, CultureInfo.InvariantCulture, out double after) => read with { After = after },
                _ => throw new FormatException($"'{words[i]} {value}' is not understood."),
            };
        }
        return read;
    }

    static Vector2? SizeOf(string text) =>
        text.Split('x') is [var width, var height] && int.TryParse(width, out int w) && int.TryParse(height, out int h) && w > 0 && h > 0 ? new(w, h) : null;
}
