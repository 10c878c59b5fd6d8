namespace Wemble.ContentBuilder;

enum Bend { None, Easier, Easiest, Harder }

/// <summary>
/// How often each colour falls in when a level is bent to its player. Two things make a level easy: its targets' colours, and any
/// one colour that outweighs the rest, since that makes large groups.
/// </summary>
/// <param name="designed">The weight of each colour in play.</param>
/// <param name="wanted">The colours that are targets.</param>
sealed class ColourMix(double[] designed, int[] wanted)
{
    const double Flatter = .75, StrayForEachColour = .07;

    bool HasWanted => wanted.Length > 0 && wanted.Length < designed.Length;

    public double[] Bent(Bend bend) => bend switch
    {
        Bend.Easier => Favouring(targets: 1.4, lead: 2),
        Bend.Easiest => Favouring(targets: 1.9, lead: 3.4),
        Bend.Harder => Harder(),
        _ => designed,
    };

    /// <param name="lead">For the one colour that outweighs the rest: a target's, if there is one.</param>
    double[] Favouring(double targets, double lead)
    {
        int first = (wanted.Length > 0 ? wanted : Enumerable.Range(0, designed.Length)).MaxBy(colour => designed[colour]);
        return [.. designed.Select((weight, colour) => weight * (colour == first ? lead : HasWanted && wanted.Contains(colour) ? targets : 1))];
    }

    /// <summary>The mix gets more even, and a few tiles of one more colour get in the way. Less of one colour would only leave larger groups of the others.</summary>
    double[] Harder()
    {
        double[] even = [.. designed.Select(weight => Math.Pow(weight, Flatter))];
        return designed.Length < Target.Colours.Length ? [.. even, StrayForEachColour * (designed.Length - 1) * even.Average()] : even;
    }
}
