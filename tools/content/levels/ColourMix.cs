namespace Wemble.ContentBuilder;

enum Bend { None, Easier, Easiest, Harder }

/// <summary>
/// How often each colour falls in when a level is bent to its player. Nothing eases a level like a colour less: one that only leads
/// leaves single tiles of the others in the way.
/// </summary>
/// <param name="designed">The weight of each colour in play.</param>
/// <param name="wanted">The colours that targets and bottles ask for.</param>
/// <param name="isHard">It stays a challenge when it is eased.</param>
sealed class ColourMix(double[] designed, int[] wanted, bool isHard)
{
    const double Flatter = .75, StrayForEachColour = .07;

    // Each rung makes a level easier: how much the wanted colours lead, and what is left of the rarest other one. It never goes
    // quite, since crates and chains may want it.
    static readonly (double Lead, double Left)[] ladder = [(1.5, .5), (1.5, .25), (2, .1), (2.5, .1)];

    /// <summary>With three colours, one less would leave nothing to think about.</summary>
    int FirstRung => Math.Clamp(designed.Length - (isHard ? 4 : 3), 0, ladder.Length - 2);

    public double[] Bent(Bend bend) => bend switch
    {
        Bend.Easier => Eased(ladder[FirstRung]),
        Bend.Easiest => Eased(ladder[FirstRung + 1]),
        Bend.Harder => Harder(),
        _ => designed,
    };

    double[] Eased((double Lead, double Left) rung)
    {
        int[] leaders = Leaders();
        int rarest = Enumerable.Range(0, designed.Length).Except(leaders).MaxBy(colour => (-designed[colour], colour));
        return [.. designed.Select((weight, colour) => weight * (leaders.Contains(colour) ? rung.Lead : colour == rarest ? rung.Left : 1))];
    }

    /// <summary>If no colour is wanted, the most frequent one; if all are, one must do.</summary>
    int[] Leaders() =>
        wanted.Length == 0 ? [Array.IndexOf(designed, designed.Max())]
        : wanted.Length < designed.Length ? wanted
        : wanted[..1];

    /// <summary>The mix gets more even, and a few tiles of one more colour get in the way. Less of one colour would only leave larger groups of the others.</summary>
    double[] Harder()
    {
        double[] even = [.. designed.Select(weight => Math.Pow(weight, Flatter))];
        return designed.Length < Target.Colours.Length ? [.. even, StrayForEachColour * (designed.Length - 1) * even.Average()] : even;
    }
}
