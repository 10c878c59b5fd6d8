namespace Wemble.ContentBuilder.Sound;

/// <summary>A musical scale: a mode that begins at a certain pitch. Its steps are counted from 0.</summary>
sealed class Scale
{
    /// <summary>The steps of one octave of each mode, in cents above the first one.</summary>
    static readonly Dictionary<string, int[]> modes = new()
    {
        ["mahur"] = [0, 200, 400, 500, 700, 900, 1100],
        ["shur"] = [0, 150, 300, 500, 700, 800, 1000],
        ["homayun"] = [0, 150, 400, 500, 700, 800, 1000],
        ["isfahan"] = [0, 200, 300, 500, 700, 850, 1100],
        ["nava"] = [0, 200, 300, 500, 700, 850, 1000],
        ["five"] = [0, 200, 400, 700, 900],
    };

    const double HertzOfG0 = 24.4997;

    readonly int[] stepCents;
    readonly double firstHertz;

    Scale(int[] stepCents, double firstHertz)
    {
        this.stepCents = stepCents;
        this.firstHertz = firstHertz;
    }

    /// <summary>The notes G A B D E. Almost all tunes have them in their scale. Sounds use them, so that they fit to the tunes.</summary>
    public static Scale Default { get; } = new(modes["five"], HertzOfG0);

    public static IEnumerable<string> Modes => modes.Keys;

    /// <summary>Returns null if there is no such mode.</summary>
    public static Scale? Create(string mode, double firstHertz) =>
        modes.TryGetValue(mode, out int[]? stepCents) ? new(stepCents, firstHertz) : null;

    /// <summary>The pitch of a step. After the last step of the mode, the next octave begins.</summary>
    /// <param name="alteredCents">How much higher the pitch is than the step.</param>
    public double Hertz(int step, double alteredCents = 0)
    {
        int octave = (int)Math.Floor(step / (double)stepCents.Length);
        int stepInOctave = step - octave * stepCents.Length;
        return firstHertz * Math.Pow(2, octave + (stepCents[stepInOctave] + alteredCents) / 1200);
    }

    /// <summary>
    /// Returns the pitch that is this many steps above another one. The other pitch may lie between two notes of the scale, and the number
    /// of steps may have a fraction.
    /// </summary>
    public double Transpose(double hertz, double steps)
    {
        int nearest = NearestStep(hertz);
        int wholeSteps = (int)Math.Floor(steps);
        // The nearest note moves to low, plus the fraction of the way to high. The pitch moves by the same interval.
        double low = Hertz(nearest + wholeSteps), high = Hertz(nearest + wholeSteps + 1);
        return hertz * low * Math.Pow(high / low, steps - wholeSteps) / Hertz(nearest);
    }

    int NearestStep(double hertz)
    {
        double octaves = Math.Log2(hertz / firstHertz);
        int firstInOctave = (int)Math.Floor(octaves) * stepCents.Length;
        return Enumerable.Range(firstInOctave, stepCents.Length + 1).MinBy(step => Math.Abs(Math.Log2(hertz / Hertz(step))));
    }

    /// <summary>Reads a number of Hertz, or a note with its octave such as <c>C5</c>. A sign may alter it: <c>F#4</c>.</summary>
    /// <returns>Hertz, or null if the text is no pitch.</returns>
    public static double? ReadPitch(string text)
    {
        if (Numbers.TryParse(text, out double hertz)) return hertz > 0 ? hertz : null;
        if (text.Length < 2 || text.Length > 3) return null;
        // This text has one character for each half-tone above C: a letter for a white key, and a space for a black key.
        int halfTones = "C D EF G A B".IndexOf(text[0]);
        if (text[0] == ' ' || halfTones < 0) return null;
        char octave = text[^1];
        if (!char.IsAsciiDigit(octave)) return null;
        double alteredHalfTones = 0;
        if (text.Length == 3)
        {
            double? alteredCents = CentsOf(text[1]);
            if (alteredCents == null) return null;
            alteredHalfTones = alteredCents.Value / 100;
        }
        // A4 has 440 Hertz. It is 9 half-tones above C4.
        return 440 * Math.Pow(2, octave - '4' + (halfTones + alteredHalfTones - 9) / 12);
    }

    /// <summary>
    /// By how many cents a sign alters a note: <c>#</c> and <c>b</c> by a half-tone up and down, <c>s</c> and <c>k</c> by a quarter-tone.
    /// </summary>
    /// <returns>Null for other characters.</returns>
    public static double? CentsOf(char sign) => sign switch { '#' => 100, 'b' => -100, 's' => 50, 'k' => -50, _ => null };
}
