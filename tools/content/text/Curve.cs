using Wemble.Host;

namespace Wemble.ContentBuilder;

/// <summary>A value over time: keys <c>time:value</c> or <c>time:value:ease</c>; <c>+.2:5</c> counts from the key before.</summary>
sealed class Curve
{
    readonly record struct Key(double Time, double Value, string Ease);

    static readonly string[] eases = ["smooth", "line", "hold", "in", "out", "back", "spring", "bounce"];
    readonly List<Key> keys = [];

    /// <summary>Closes into its start without a corner.</summary>
    public bool Loops { get; init; }
    public double Start => keys[0].Time;
    public double End => keys[^1].Time;
    public double First => keys[0].Value;
    public double Last => keys[^1].Value;

    public static Curve? Read(IEnumerable<string> words, Line line, BuildContext context, bool loops = false)
    {
        var curve = new Curve { Loops = loops };
        foreach (string word in words)
        {
            string[] parts = word.Split(':');
            if (parts.Length == 1 && Numbers.Read(parts[0], out double constant)) curve.keys.Add(new(0, constant, "smooth"));
            else if (parts.Length is 2 or 3 && Numbers.Read(parts[0].TrimStart('+'), out double time) && Numbers.Read(parts[1], out double value))
            {
                if (word[0] == '+') time += curve.keys.Count > 0 ? curve.keys[^1].Time : 0;
                string ease = parts.Length == 3 ? parts[2] : "smooth";
                if (!eases.Contains(ease)) line.AddMistake(context, $"the ease '{ease}' is unknown; there are {string.Join(", ", eases)}");
                if (curve.keys.Count > 0 && time < curve.keys[^1].Time) line.AddMistake(context, $"the key {word} lies before the one in front of it");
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

    public double At(double time)
    {
        if (keys.Count == 1 || time <= keys[0].Time) return keys[0].Value;
        if (time >= keys[^1].Time) return keys[^1].Value;
        int i = 1;
        while (keys[i].Time <= time) i++;
        Key a = keys[i - 1], b = keys[i];
        double u = (time - a.Time) / (b.Time - a.Time);
        if (b.Ease == "smooth") return Hermite(i, u);
        return a.Value + (b.Value - a.Value) * (b.Ease switch
        {
            "hold" => 0,
            "in" => u * u,
            "out" => 1 - (1 - u) * (1 - u),
            "back" => 1 + 2.70158 * Math.Pow(u - 1, 3) + 1.70158 * (u - 1) * (u - 1),
            "spring" => 1 - Math.Exp(-5.5 * u) * Math.Cos(15.7 * u) * (1 - u * u * u * u),
            "bounce" => Ease.OutBounce.Apply(u),
            _ => u,
        });
    }

    /// <summary>Monotone between keys: highest and lowest keys are true rests, keys on the way flow on.</summary>
    double Hermite(int i, double u)
    {
        Key a = keys[i - 1], b = keys[i];
        double width = b.Time - a.Time, m0 = Slope(i - 1) * width, m1 = Slope(i) * width, u2 = u * u, u3 = u2 * u;
        return (2 * u3 - 3 * u2 + 1) * a.Value + (u3 - 2 * u2 + u) * m0 + (3 * u2 - 2 * u3) * b.Value + (u3 - u2) * m1;
    }

    double Slope(int i)
    {
        double before, after, h0, h1;
        if (i == 0 || i == keys.Count - 1)
        {
            if (!Loops || keys.Count < 3) return 0;
            (before, h0) = Secant(keys.Count - 1);
            (after, h1) = Secant(1);
        }
        else
        {
            (before, h0) = Secant(i);
            (after, h1) = Secant(i + 1);
        }
        if (before * after <= 0) return 0;
        double w0 = 2 * h1 + h0, w1 = h1 + 2 * h0;
        return (w0 + w1) / (w0 / before + w1 / after);
    }

    (double Slope, double Width) Secant(int i)
    {
        double width = Math.Max(keys[i].Time - keys[i - 1].Time, 1e-9);
        return ((keys[i].Value - keys[i - 1].Value) / width, width);
    }
}
