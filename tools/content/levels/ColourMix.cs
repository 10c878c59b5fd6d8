namespace Wemble.ContentBuilder;

enum Bend { None, Easier, Easiest, Harder }

/// <summary>
/// How often each colour falls in when a level is bent to its player. Nothing eases a level like a colour less: one that only leads
/// leaves single tiles of the others in the way.
/// </summary>
/// <param name="designed">The weight of each colour in play.</param>
/// <param name="wanted">The colours that targets and bottles ask for.</param>
/// <param name="spare">Nothing asks for these.</param>
/// <param name="isHard">It stays a challenge when it is eased.</param>
sealed class ColourMix(double[] designed, int[] wanted, int[] spare, bool isHard)
{
    const double Flatter = .75, StrayForEachColour = .07;

    // Each rung makes a level easier: how much the wanted colours lead, and what is left of the rarest spare one.
    static readonly (double Lead, double Left)[] ladder = [(1.5, .5), (1.5, .25), (2, 0), (2.5, 0)];

    /// <summary>With three colours, one less would leave nothing to think about.</summary>
    int FirstRung => Math.Clamp(designed.Length - (isHard ? 4 : 3), 0, ladder.Length - 2);

    public double[] Bent(Bend bend) => bend switch
    {
        Bend.Easier => spare.Length == 0 ? Leading(isHard ? 2 : 3) : Thinned(ladder[FirstRung]),
        Bend.Easiest => spare.Length == 0 ? Leading(isHard ? 3.4 : 5) : Thinned(ladder[FirstRung + 1]),
        Bend.Harder => Harder(),
        _ => designed,
    };

    double[] Thinned((double Lead, double Left) rung)
    {
        double[] mix = Leading(rung.Lead);
        mix[spare.MaxBy(colour => (-designed[colour], colour))] *= rung.Left;
        return mix;
    }

    /// <summary>More of the wanted colours, or of the most frequent one. If all are wanted, one must do.</summary>
    double[] Leading(double lead)
    {
        int[] leaders = wanted.Length == 0 ? [Array.IndexOf(designed, designed.Max())] : wanted.Length < designed.Length ? wanted : wanted[..1];
        return [.. designed.Select((weight, colour) => leaders.Contains(colour) ? lead * weight : weight)];
    }

    /// <summary>The mix gets more even, and a few tiles of one more colour get in the way. Less of one colour would only leave larger groups of the others.</summary>
    double[] Harder()
    {
        double[] even = [.. designed.Select(weight => Math.Pow(weight, Flatter))];
        return designed.Length < Target.Colours.Length ? [.. even, StrayForEachColour * (designed.Length - 1) * even.Average()] : even;
    }
}
