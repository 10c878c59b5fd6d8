using System.Globalization;

namespace Wemble.ContentBuilder.Sound;

/// <summary>Pitches by name and the modes they are counted in.</summary>
sealed class Scale
{
    static readonly Dictionary<string, int[]> modes = new()
    {
        ["mahur"] = [0, 200, 400, 500, 700, 900, 1100],
        ["shur"] = [0, 150, 300, 500, 700, 800, 1000],
        ["homayun"] = [0, 150, 400, 500, 700, 800, 1000],
        ["isfahan"] = [0, 200, 300, 500, 700, 850, 1100],
        ["nava"] = [0, 200, 300, 500, 700, 850, 1000],
        ["five"] = [0, 200, 400, 700, 900],
    };

    const string Letters = "C D EF G A B";
    const double LowestG = 24.4997;

    readonly int[] cents;
    readonly double home;

    Scale(int[] cents, double home)
    {
        this.cents = cents;
        this.home = home;
    }

    /// <summary>The notes that all tunes share, G A B D E: effects keep to them.</summary>
    public static Scale Shared { get; } = new(modes["five"], LowestG);

    public static IEnumerable<string> Modes => modes.Keys;

    public static Scale? Of(string mode, double home) => modes.TryGetValue(mode, out int[]? cents) ? new(cents, home) : null;

    /// <summary>A step counted from 0; beyond the last it goes on in the next octave.</summary>
    public double Hertz(int step, double alteredBy = 0)
    {
        int octave = (int)Math.Floor(step / (double)cents.Length);
        return home * Math.Pow(2, octave + (cents[step - octave * cents.Length] + alteredBy) / 1200);
    }

    /// <summary>So many steps up from any pitch, also one between the notes. Parts of a step are taken in proportion.</summary>
    public double Move(double hertz, double steps)
    {
        int from = StepNear(hertz), whole = (int)Math.Floor(steps);
        double low = Hertz(from + whole), high = Hertz(from + whole + 1);
        return hertz * low * Math.Pow(high / low, steps - whole) / Hertz(from);
    }

    int StepNear(double hertz)
    {
        double octaves = Math.Log2(hertz / home);
        int first = (int)Math.Floor(octaves) * cents.Length;
        return Enumerable.Range(first, cents.Length + 1).MinBy(step => Math.Abs(Math.Log2(hertz / Hertz(step))));
    }

    /// <summary><c>C5</c>, <c>F#4</c>, <c>Bb3</c>, <c>Ek4</c> and <c>Es4</c> a quarter tone low and high, or Hertz.</summary>
    public static double? Pitch(string text)
    {
        if (Numbers.TryParse(text, out double hertz)) return hertz > 0 ? hertz : null;
        if (text.Length is not (2 or 3) || text[0] == ' ' || Letters.IndexOf(text[0]) is not (>= 0 and var halfSteps)) return null;
        if (!char.IsAsciiDigit(text[^1]) || text.Length == 3 && AlteredBy(text[1]) == null) return null;
        double altered = text.Length == 3 ? AlteredBy(text[1])!.Value / 100 : 0;
        return 440 * Math.Pow(2, text[^1] - '4' + (halfSteps + altered - 9) / 12);
    }

    /// <summary>Cents.</summary>
    public static double? AlteredBy(char sign) => sign switch { '#' => 100, 'b' => -100, 's' => 50, 'k' => -50, _ => null };
}
