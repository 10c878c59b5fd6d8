using Wemble.Host;

namespace Wemble.ContentBuilder;

/// <summary>
/// A value that changes over time. In a content file it is written as keys, <c>time:value</c> or <c>time:value:ease</c>. The time may be
/// relative to the key before: <c>+.2:5</c>.
/// </summary>
sealed class Curve
{
    /// <param name="Ease">How the value moves from the key before to this one.</param>
    readonly record struct Key(double Time, double Value, string Ease);

    const string DefaultEase = "smooth";
    static readonly string[] eases = [DefaultEase, "line", "hold", "in", "out", "back", "spring", "bounce"];

    readonly List<Key> keys = [];

    /// <summary>True if the animation repeats. The end of the curve then has the same slope as its start.</summary>
    public bool Loops { get; init; }
    public double StartTime => keys[0].Time;
    public double EndTime => keys[^1].Time;
    public double StartValue => keys[0].Value;
    public double EndValue => keys[^1].Value;

    /// <summary>Reads a curve from the words of a line. A single number without a time is a curve that never changes.</summary>
    /// <returns>Null if a word isn't a key. That is reported as a mistake.</returns>
    public static Curve? Read(IEnumerable<string> words, Line line, BuildContext context, bool loops = false)
    {
        var curve = new Curve { Loops = loops };
        foreach (string word in words)
        {
            string[] parts = word.Split(':');
            if (parts.Length == 1 && Numbers.TryParse(parts[0], out double constant))
            {
                curve.keys.Add(new(0, constant, DefaultEase));
            }
            else if (parts.Length is 2 or 3
                && Numbers.TryParse(parts[0].TrimStart('+'), out double time)
                && Numbers.TryParse(parts[1], out double value))
            {
                bool isRelative = word[0] == '+';  // "+.5:2" comes half a second after the key before it
                if (isRelative && curve.keys.Count > 0) time += curve.keys[^1].Time;
                string ease = parts.Length == 3 ? parts[2] : DefaultEase;
                if (!eases.Contains(ease)) line.AddMistake(context, $"the ease '{ease}' is unknown; there are {string.Join(", ", eases)}");
                if (curve.keys.Count > 0 && time < curve.keys[^1].Time)
                    line.AddMistake(context, $"the key {word} lies before the one in front of it");
                curve.keys.Add(new(time, value, ease));
            }
            else
            {
                line.AddMistake(context, $"'{word}' is no key: write time:value or time:value:ease");
                return null;
            }
        }
        if (curve.keys.Count > 0) return curve;
        line.AddMistake(context, "a curve needs at least one key");
        return null;
    }

    /// <returns>The value at this time. Before the first key and after the last one, the value doesn't change.</returns>
    public double At(double time)
    {
        if (keys.Count == 1 || time <= keys[0].Time) return keys[0].Value;
        if (time >= keys[^1].Time) return keys[^1].Value;
        int next = 1;
        while (keys[next].Time <= time) next++;
        Key from = keys[next - 1], to = keys[next];
        double progress = (time - from.Time) / (to.Time - from.Time);
        if (to.Ease == "smooth") return SmoothValue(next, progress);
        return from.Value + (to.Value - from.Value) * Eased(to.Ease, progress);
    }

    static double Eased(string ease, double t) => ease switch
    {
        "hold" => 0,
        "in" => t * t,
        "out" => 1 - (1 - t) * (1 - t),
        "back" => 1 + 2.70158 * Math.Pow(t - 1, 3) + 1.70158 * (t - 1) * (t - 1),
        "spring" => 1 - Math.Exp(-5.5 * t) * Math.Cos(15.7 * t) * (1 - t * t * t * t),
        "bounce" => Ease.OutBounce.Apply(t),
        _ => t,  // "line"
    };

    /// <summary>
    /// Cubic interpolation between a key and the one before it. <see cref="SlopeAt"/> chooses the slopes so that the curve never goes
    /// beyond the values of the two keys.
    /// </summary>
    /// <param name="t">The time between the two keys, from 0 to 1.</param>
    double SmoothValue(int key, double t)
    {
        Key from = keys[key - 1], to = keys[key];
        double width = to.Time - from.Time;
        double startSlope = SlopeAt(key - 1) * width;
        double endSlope = SlopeAt(key) * width;

        // The usual formula for a cubic Hermite curve: a sum of the two values and the two slopes, whose weights change with the time.
        double t2 = t * t, t3 = t2 * t;
        double fromWeight = 2 * t3 - 3 * t2 + 1, toWeight = 3 * t2 - 2 * t3;
        double startSlopeWeight = t3 - 2 * t2 + t, endSlopeWeight = t3 - t2;
        return fromWeight * from.Value + startSlopeWeight * startSlope + toWeight * to.Value + endSlopeWeight * endSlope;
    }

    /// <summary>
    /// The slope of the smooth curve at a key. It lies between the slopes of the straight lines to the keys before and after it.
    /// </summary>
    double SlopeAt(int key)
    {
        bool isEnd = key == 0 || key == keys.Count - 1;
        if (isEnd && (!Loops || keys.Count < 3)) return 0;

        // In a loop, the first and the last key are the same point: the last line leads to it, and the first line leads away from it.
        int lastKey = keys.Count - 1;
        var (slopeBefore, widthBefore) = LineTo(isEnd ? lastKey : key);
        var (slopeAfter, widthAfter) = LineTo(isEnd ? 1 : key + 1);
        bool isHighestOrLowest = slopeBefore * slopeAfter <= 0;
        if (isHighestOrLowest) return 0;
        // The usual formula of monotone cubic interpolation.
        double weightBefore = widthBefore + 2 * widthAfter;
        double weightAfter = widthAfter + 2 * widthBefore;
        return (weightBefore + weightAfter) / (weightBefore / slopeBefore + weightAfter / slopeAfter);
    }

    /// <summary>The straight line from the key before to this key.</summary>
    (double Slope, double Width) LineTo(int key)
    {
        double width = Math.Max(keys[key].Time - keys[key - 1].Time, 1e-9);
        return ((keys[key].Value - keys[key - 1].Value) / width, width);
    }
}
