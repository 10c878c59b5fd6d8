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

    public static Player? Read(Line line, Workshop shop)
    {
        if (Voice.Of(line.Word(2)) is not { } voice)
        {
            line.Wrong(shop, $"there is no voice '{line.Word(2)}'; there are {string.Join(", ", Voice.Names)}");
            return null;
        }
        string says = line.Text("says") ?? "a";
        if (!Throat.CanSay(says)) line.Wrong(shop, $"says={says}: a throat says a, e, i, o, u and m");
        var player = new Player(line.Word(1), voice)
        {
            Length = line.Number0("length", Rings, shop, 0, 60),
            Stop = line.Text("stop") == null ? null : line.Number0("stop", 0, shop, 0, 60),
            Bright = line.Number0("bright", .5, shop, 0, 4),
            Gain = line.Number0("gain", 0, shop, -60, 24),
            Pan = line.Number0("pan", 0, shop, -1, 1),
            Room = line.Number0("room", 0, shop, 0, 2),
            Octave = (int)line.Number0("octave", 0, shop, -4, 4),
            Says = Throat.CanSay(says) ? says : "a",
        };
        line.RefuseOthers(shop);
        return player;
    }
}
