namespace Wemble.ContentBuilder.Sound;

/// <summary>
/// One line of a sound in <c>sounds/</c>: a voice that plays one note or a row of notes. They may differ between the pitches and takes at
/// which the sound is recorded, see <see cref="Recipe"/>.
/// </summary>
/// <param name="Note">The first note of the row. The others differ from it as the properties say.</param>
sealed record Layer(Voice Voice, Note Note)
{
    /// <summary>Seconds from the start of the sound to the first note.</summary>
    public double Start { get; init; }

    /// <summary>In decibels.</summary>
    public double Gain { get; init; }

    /// <summary>From -1, left, to 1, right.</summary>
    public double Pan { get; init; }

    /// <summary>How far notes are placed to the left or right of <see cref="Pan"/> at random.</summary>
    public double RandomPan { get; init; }

    /// <summary>How far the pitch may differ from take to take, in cents.</summary>
    public double RandomCents { get; init; }

    public int NoteCount { get; init; } = 1;

    /// <summary>Seconds from each note to the next.</summary>
    public double NoteInterval { get; init; } = .1;

    /// <summary>How much higher each note is than the one before, in steps of the scale.</summary>
    public double StepsPerNote { get; init; }

    /// <summary>How much louder each note is than the one before, in decibels. Usually negative.</summary>
    public double GainPerNote { get; init; }

    /// <summary>How much the time and the loudness of the notes vary at random. 0 is as exact as a machine.</summary>
    public double Unevenness { get; init; }

    /// <summary>The range of steps of the scale from which the pitch of each note is chosen at random.</summary>
    public double RandomSteps { get; init; }

    /// <summary>Whether the notes are higher at the higher pitches of the sound.</summary>
    public bool FollowsPitch { get; init; } = true;

    /// <summary>How many more notes there are at each pitch of the sound than at the one below it.</summary>
    public double ExtraNotesPerPitch { get; init; }

    /// <summary>How much higher the notes are in each take, in steps of the scale. Later takes begin again at the first number.</summary>
    public int[] MelodyOfTakes { get; init; } = [0];

    /// <summary>Returns null if the line names no known voice or pitch. That is reported as a mistake.</summary>
    public static Layer? Read(Line line, BuildContext context)
    {
        var voice = Voice.Find(line.Word(0));
        if (voice == null)
        {
            line.AddMistake(context, $"there is no voice '{line.Word(0)}'; there are {string.Join(", ", Voice.Names)}");
            return null;
        }
        double? hertz = Scale.ReadPitch(line.Word(1));
        if (hertz == null)
        {
            line.AddMistake(context, $"'{line.Word(1)}' is no pitch: write C5, F#4, Bb3, Ek4 or Hertz");
            return null;
        }
        var layer = new Layer(voice, ReadNote(line, context, hertz.Value))
        {
            Start = line.NumberOption("at", context, otherwise: 0, min: 0, max: 30),
            Gain = line.NumberOption("gain", context, otherwise: 0, min: -60, max: 24),
            Pan = line.NumberOption("pan", context, otherwise: 0, min: -1, max: 1),
            RandomPan = line.NumberOption("wide", context, otherwise: 0, min: 0, max: 2),
            RandomCents = line.NumberOption("loose", context, otherwise: 0),
            NoteCount = (int)line.NumberOption("times", context, otherwise: 1, min: 1, max: 200),
            NoteInterval = line.NumberOption("every", context, otherwise: .1, min: 0, max: 10),
            StepsPerNote = line.NumberOption("step", context, otherwise: 0),
            GainPerNote = line.NumberOption("fade", context, otherwise: 0, min: -60, max: 60),
            Unevenness = line.NumberOption("scatter", context, otherwise: 0),
            RandomSteps = line.NumberOption("spread", context, otherwise: 0),
            ExtraNotesPerPitch = line.NumberOption("grows", context, otherwise: 0),
            MelodyOfTakes = ReadMelodyOfTakes(line, context),
            FollowsPitch = line.NumberOption("rises", context, otherwise: 1) != 0,
        };
        bool glides = layer.Note.TargetHertz != null || layer.Note.PitchCurve != null;
        if (glides && !voice.CanGlide) line.AddMistake(context, $"a {line.Word(0)} can't glide");
        line.RejectUnknownOptions(context);
        return layer;
    }

    /// <summary>
    /// Reads the option <c>sings</c>, which makes the recorded takes of a sound differ in pitch. For example, <c>sings=0,2,1</c>
    /// raises the second take by two steps of the scale, and the third take by one.
    /// </summary>
    static int[] ReadMelodyOfTakes(Line line, BuildContext context)
    {
        var steps = new List<int>();
        foreach (string word in (line.Option("sings") ?? "0").Split(','))
        {
            if (!int.TryParse(word, out int step))
            {
                line.AddMistake(context, "sings= takes steps of the scale, such as 0,2,1");
                return [0];
            }
            steps.Add(step);
        }
        return [.. steps];
    }

    static Note ReadNote(Line line, BuildContext context, double hertz)
    {
        string? targetPitch = line.Option("to");
        double? targetHertz = targetPitch == null ? null : Scale.ReadPitch(targetPitch);
        if (targetPitch != null && targetHertz == null) line.AddMistake(context, $"to={targetPitch} is no pitch");
        double seconds = line.NumberOption("length", context, otherwise: .3, min: 0, max: 30);
        if (seconds <= 0) line.AddMistake(context, "the length must be above 0");
        return new(hertz, Math.Max(seconds, .001))  // a length of 0 is reported above, but the note still needs some length
        {
            TargetHertz = targetHertz,
            // The first two words of the line are the voice and the pitch. Any further words are the pitch curve.
            PitchCurve = line.Words.Count > 2 ? Curve.Read(line.Words.Skip(2), line, context) : null,
            Brightness = line.NumberOption("bright", context, otherwise: .5, min: 0, max: 1),
            AttackSeconds = line.Option("attack") == null ? null : line.NumberOption("attack", context, otherwise: 0, min: 0, max: 30),
            Narrowness = line.NumberOption("narrow", context, otherwise: 1),
            Roughness = line.NumberOption("rough", context, otherwise: 0),
            Vowels = Throat.ReadVowels(line, context),
            // Despite its name, a higher "size" means a smaller throat, which sounds higher.
            ThroatPitch = line.NumberOption("size", context, otherwise: 1, min: .01, max: 20),
        };
    }
}
