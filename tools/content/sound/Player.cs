namespace Wemble.ContentBuilder.Sound;

/// <summary>Somebody in the band: a voice, its place, and how it plays.</summary>
sealed record Player(string Name, Voice Voice)
{
    const double Rings = 1.5;

    public bool IsDrum => Voice is Drum;

    /// <summary>Seconds that a struck note rings, however short it is written.</summary>
    public double Length { get; init; }

    /// <summary>Seconds after its written end at which a hand damps a struck note; null: it rings out.</summary>
    public double? Stop { get; init; }
    public double Bright { get; init; }
    public double Gain { get; init; }
    public double Pan { get; init; }
    public double Room { get; init; }
    public int Octave { get; init; }
    public string Says { get; init; } = "a";

    public static Player? Read(Line line, BuildContext context)
    {
        if (Voice.Of(line.Word(2)) is not { } voice)
        {
            line.AddMistake(context, $"there is no voice '{line.Word(2)}'; there are {string.Join(", ", Voice.Names)}");
            return null;
        }
        string says = line.Option("says") ?? "a";
        if (!Throat.CanSay(says)) line.AddMistake(context, $"says={says}: a throat says a, e, i, o, u and m");
        var player = new Player(line.Word(1), voice)
        {
            Length = line.NumberOption("length", Rings, context, 0, 60),
            Stop = line.Option("stop") == null ? null : line.NumberOption("stop", 0, context, 0, 60),
            Bright = line.NumberOption("bright", .5, context, 0, 4),
            Gain = line.NumberOption("gain", 0, context, -60, 24),
            Pan = line.NumberOption("pan", 0, context, -1, 1),
            Room = line.NumberOption("room", 0, context, 0, 2),
            Octave = (int)line.NumberOption("octave", 0, context, -4, 4),
            Says = Throat.CanSay(says) ? says : "a",
        };
        line.RejectUnknownOptions(context);
        return player;
    }
}
