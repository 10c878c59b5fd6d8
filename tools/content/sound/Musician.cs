namespace Wemble.ContentBuilder.Sound;

/// <summary>A musician of a tune: the voice that plays the notes, and how it sounds.</summary>
sealed record Musician(string Name, Voice Voice)
{
    const double DefaultRingSeconds = 1.5;

    public bool IsDrum => Voice is Drum;

    /// <summary>How long a struck note rings, even if a shorter one is written.</summary>
    public double RingSeconds { get; init; }

    /// <summary>How long after its written end a struck note is stopped, as by a hand on the string. If null, it rings on.</summary>
    public double? StopDelay { get; init; }
    public double Brightness { get; init; }

    /// <summary>In decibels.</summary>
    public double Gain { get; init; }

    /// <summary>From -1, left, to 1, right.</summary>
    public double Pan { get; init; }

    /// <summary>How much of the musician's sound gets reverb.</summary>
    public double Reverb { get; init; }

    /// <summary>How many octaves higher the musician plays than the notes are written.</summary>
    public int Octave { get; init; }

    /// <summary>What a throat sings.</summary>
    public string Vowels { get; init; } = "a";

    /// <summary>Reads a line <c>player NAME VOICE</c> with its options.</summary>
    /// <returns>Null if there is no such voice. That is reported as a mistake.</returns>
    public static Musician? Read(Line line, BuildContext context)
    {
        var voice = Voice.Find(line.Word(2));
        if (voice == null)
        {
            line.AddMistake(context, $"there is no voice '{line.Word(2)}'; there are {string.Join(", ", Voice.Names)}");
            return null;
        }
        var musician = new Musician(line.Word(1), voice)
        {
            RingSeconds = line.NumberOption("length", context, otherwise: DefaultRingSeconds, min: 0, max: 60),
            StopDelay = line.Option("stop") == null ? null : line.NumberOption("stop", context, otherwise: 0, min: 0, max: 60),
            Brightness = line.NumberOption("bright", context, otherwise: .5, min: 0, max: 1),
            Gain = line.NumberOption("gain", context, otherwise: 0, min: -60, max: 24),
            Pan = line.NumberOption("pan", context, otherwise: 0, min: -1, max: 1),
            Reverb = line.NumberOption("room", context, otherwise: 0, min: 0, max: 2),
            Octave = (int)line.NumberOption("octave", context, otherwise: 0, min: -4, max: 4),
            Vowels = Throat.ReadVowels(line, context),
        };
        line.RejectUnknownOptions(context);
        return musician;
    }
}
